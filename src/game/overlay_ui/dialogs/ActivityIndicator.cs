using System.Collections;
using Stagehand.UI;

namespace DezoStore;

/// <summary>A row of dots: one after the other takes its colour.</summary>
public sealed partial class ActivityIndicator : Component
{
    public const float SecondsPerDot = 1 / 24f;

    [SceneData] internal Graphic[] Dots { get; set; } = [];
    [SceneData] internal Color InactiveColor { get; set; }

    /// <summary>The colours that the dots take, one for each. When there are fewer colours than dots, they begin again.</summary>
    [SceneData] internal Color[] ActivateColors { get; set; } = [];

    protected override void Enabled() => StartRoutine(Animate());

    protected override void Disabled() => StopAllRoutines();

    IEnumerator Animate()
    {
        if (Dots.Length == 0 || ActivateColors.Length == 0)
            yield break;
        foreach (Graphic dot in Dots)
            dot.Color = InactiveColor;
        Wait pause = Wait.Seconds(SecondsPerDot);
        for (int active = 0; ; active = (active + 1) % Dots.Length)
        {
            Dots[active].Color = ActivateColors[active % ActivateColors.Length];
            yield return pause;
            Dots[active].Color = InactiveColor;
        }
    }
}
