namespace DezoUtils;

/// <summary>Squashes its object at once and lets it spring back. It counts frames and switches itself off at the end.</summary>
public sealed partial class BounceScaleBehaviour : Component
{
    Vector3 m_ScaleVelocity;

    [SceneData] public float AmplitudeInPercent { get; set; } = 30;

    /// <summary>At 0 it springs until it is switched off.</summary>
    [SceneData] public int DurationInFrames { get; set; } = 60;

    [SceneData] public float Damping { get; set; } = 0.15f;
    [SceneData] public float Strength { get; set; } = 0.15f;

    public Vector3 InitialScale { get; private set; }
    public int FrameCount { get; private set; }
    public bool IsInitialized { get; private set; }

    /// <summary>Remembers the scale to come back to, once.</summary>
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
        Transform.LocalScale = InitialScale * (1 - AmplitudeInPercent / 100);
        IsEnabled = true;
    }

    protected override void Update()
    {
        Init();
        m_ScaleVelocity = m_ScaleVelocity * (1 - Damping) + Strength * (InitialScale - Transform.LocalScale);
        Transform.LocalScale += m_ScaleVelocity;
        FrameCount++;
        if (FrameCount != DurationInFrames)
            return;
        Transform.LocalScale = InitialScale;
        IsEnabled = false;
    }
}
