namespace DezoUtils;

/// <summary>Squashes its object at once and lets it spring back. It counts frames and switches itself off at the end.</summary>
public sealed partial class BounceScaleBehaviour : ScaleFeedback
{
    Vector3 m_ScaleVelocity;

    [SceneData] public float AmplitudeInPercent { get; set; } = 30;

    /// <summary>How many frames the object springs; at 0, until it is switched off.</summary>
    [SceneData] public int DurationInFrames { get; set; } = 60;

    [SceneData] public float Damping { get; set; } = 0.15f;
    [SceneData] public float Strength { get; set; } = 0.15f;

    private protected override float FirstSize => 1 - AmplitudeInPercent / 100;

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
