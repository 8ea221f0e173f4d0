namespace DezoApp.Titles;

/// <summary>A swing: how far, how often a second, and where it begins, in whole swings.</summary>
[SceneData]
public partial record struct SinusoidParams(float Amplitude, float Frequency, float Phase)
{
    public readonly float Evaluate(float time) => Amplitude * MathF.Sin(MathF.Tau * (Frequency * time + Phase));
}

/// <summary>Lets its object bob and rock as on water, the more the faster it is moved sideways.</summary>
public abstract partial class AbstractRotateAndBob : Component
{
    const float Stiffness = 30, Damping = 0.96875f;

    /// <summary>How the object rocks, in degrees.</summary>
    [SceneData] internal SinusoidParams m_RotationSine;

    /// <summary>How the object bobs up and down, in scene units.</summary>
    [SceneData] internal SinusoidParams m_BobSine;

    /// <summary>How many times as much the object bobs and rocks at most, while it is moved sideways.</summary>
    [SceneData] internal float m_MaxVelocityAmpScale;

    /// <summary>The speed by which motion is measured, in scene units a second: the higher it is, the less the same motion does. At 0 motion makes no difference.</summary>
    [SceneData] internal float m_MaxVelocity;

    public float ActiveTime { get; private set; }
    public float AmpScale { get; private set; }
    public float AmpScaleVelocity { get; private set; }
    public Vector3 BaseBobPosition { get; private set; }
    public Vector3 LastPosition { get; private set; }

    public float Angle
    {
        get => Transform.LocalAngles.Z;
        set => Transform.LocalAngles = Transform.LocalAngles with { Z = value };
    }

    public float Bob
    {
        get => Transform.LocalPosition.Y;
        set => Transform.LocalPosition = BaseBobPosition + new Vector3(0, value, 0);
    }

    protected override void Start() => (AmpScale, BaseBobPosition) = (1, Transform.LocalPosition);

    protected override void Update()
    {
        // While time stands still there is no speed, and dividing by it would spoil the swing for good.
        if (Clock.Delta <= 0)
            return;
        if (m_MaxVelocity > 0 && m_MaxVelocityAmpScale > 0)
            FollowMotion();
        ActiveTime += Clock.Delta;
        Bob = AmpScale * m_BobSine.Evaluate(ActiveTime);
        Angle = AmpScale * m_RotationSine.Evaluate(ActiveTime);
    }

    /// <summary>Lets a copy begin from where the original belongs, not from where that is just now.</summary>
    protected override void Copied(Component original)
    {
        if (original is AbstractRotateAndBob { ActiveTime: > 0 } swaying)
            Transform.LocalPosition = swaying.BaseBobPosition;
    }

    protected override void Reset()
    {
        (m_RotationSine, m_BobSine) = (new(3, 0.2f, 0), new(0.05f, 0.5f, 0));
        (m_MaxVelocityAmpScale, m_MaxVelocity) = (3, 2);
    }

    void FollowMotion()
    {
        float delta = Clock.Delta;
        Vector3 position = Transform.Position, velocity = Transform.ToLocalDirection((position - LastPosition) / delta);
        LastPosition = position;
        float target = float.Lerp(1, m_MaxVelocityAmpScale, Math.Clamp(m_MaxVelocityAmpScale * MathF.Abs(velocity.X) / m_MaxVelocity, 0, 1));
        AmpScaleVelocity = (AmpScaleVelocity + (target - AmpScale) * delta * Stiffness) * MathF.Pow(Damping, delta * 60);
        AmpScale += AmpScaleVelocity * delta;
    }
}
