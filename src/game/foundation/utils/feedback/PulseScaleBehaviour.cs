namespace DezoUtils;

/// <summary>Lets its object breathe for as long as it is switched on.</summary>
public sealed partial class PulseScaleBehaviour : ScaleFeedback
{
    [SceneData] public int AmplitudeInPercent { get; set; } = 10;
    [SceneData] public int PeriodInFrames { get; set; } = 60;

    protected override void Update()
    {
        Init();
        if (PeriodInFrames <= 0)
            return;
        FrameCount = (FrameCount + 1) % PeriodInFrames;
        Transform.LocalScale = InitialScale * (1 + AmplitudeInPercent / 100f * MathF.Sin(MathF.Tau * FrameCount / PeriodInFrames));
    }
}
