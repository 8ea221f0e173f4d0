namespace DezoUtils;

/// <summary>Lets its object breathe for as long as it is switched on.</summary>
public sealed partial class PulseScaleBehaviour : Component
{
    [SceneData] public int AmplitudeInPercent { get; set; } = 10;
    [SceneData] public int PeriodInFrames { get; set; } = 60;

    public Vector3 InitialScale { get; private set; }
    public int FrameCount { get; private set; }
    public bool IsInitialized { get; private set; }

    /// <summary>Remembers the scale to breathe around, once.</summary>
    public void Init()
    {
        if (IsInitialized)
            return;
        InitialScale = Transform.LocalScale;
        IsInitialized = true;
    }

    /// <summary>For an object that has been given another scale.</summary>
    public void ResetInitialScale() => IsInitialized = false;

    public void Trigger()
    {
        Init();
        FrameCount = 0;
        Transform.LocalScale = InitialScale;
        IsEnabled = true;
    }

    protected override void Update()
    {
        Init();
        if (PeriodInFrames <= 0)
            return;
        FrameCount = (FrameCount + 1) % PeriodInFrames;
        Transform.LocalScale = InitialScale * (1 + AmplitudeInPercent / 100f * MathF.Sin(MathF.Tau * FrameCount / PeriodInFrames));
    }
}
