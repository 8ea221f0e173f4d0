namespace DezoUtils;

/// <summary>Tells when the device is shaken: in every fixed step in which it moves quite otherwise than it did on average.</summary>
public sealed partial class ShakeDetector : Component
{
    public event Action<ShakeDetector>? ShakeDetected;

    /// <summary>How far the acceleration has to be from its average to count as a shake, in multiples of gravity, squared.</summary>
    [SceneData] internal float ShakeAllowance { get; set; } = 5;

    public float LowPassFilterFactor { get; private set; }

    /// <summary>The average acceleration; lying still, it is gravity.</summary>
    public Vector3 LowPassValue { get; private set; }

    protected override void Start()
    {
        LowPassFilterFactor = 1 / 60f;
        LowPassValue = Input.Acceleration;
    }

    protected override void FixedStep()
    {
        Vector3 acceleration = Input.Acceleration;
        LowPassValue += (acceleration - LowPassValue) * LowPassFilterFactor;
        if ((acceleration - LowPassValue).LengthSquared() >= ShakeAllowance)
            ShakeDetected?.Invoke(this);
    }
}
