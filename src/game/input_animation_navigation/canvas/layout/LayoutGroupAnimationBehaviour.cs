using System.Collections;
using Stagehand.UI;

namespace DezoUI;

/// <summary>Lets the members of a layout group spring apart now and then, so that a child notices them.</summary>
public sealed partial class LayoutGroupAnimationBehaviour : Component
{
    Routine? m_Bounce;

    /// <summary>Seconds of rest.</summary>
    [SceneData] internal float m_TimeBeforeBounce = 6;
    [SceneData] internal float m_BounceDuration = 1;

    /// <summary>How much farther apart the members are where the curve is 1.</summary>
    [SceneData] internal float m_BounceDistance = 10;

    /// <summary>The part of the distance by which the members have moved apart, over the bounce from 0 to 1.</summary>
    [SceneData] internal Curve m_AnimationCurve = new();

    /// <summary>The spacing of the group at rest, to which it returns.</summary>
    public float StartingWidth { get; private set; }

    [Find] partial LayoutGroup? Group { get; }

    protected override void Start() => StartingWidth = Group?.Spacing ?? 0;

    protected override void Update()
    {
        if (m_Bounce is null or { HasEnded: true })
            m_Bounce = StartRoutine(Bounce());
    }

    protected override void Destroyed() => m_Bounce?.Stop();

    IEnumerator Bounce()
    {
        for (float rested = 0; rested < m_TimeBeforeBounce; rested += Clock.Delta)
            yield return null;
        for (float elapsed = 0; elapsed < m_BounceDuration; elapsed += Clock.Delta)
        {
            Group?.Spacing = StartingWidth + m_AnimationCurve.Evaluate(elapsed / m_BounceDuration) * m_BounceDistance;
            yield return null;
        }
        Group?.Spacing = StartingWidth;
    }
}
