using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoTouch;

namespace DezoPlayset.Audio;

/// <summary>What a piece sounds like when it is let go, and when it comes down: the harder, the louder.</summary>
public sealed partial class PieceAudio : GrabListener
{
    /// <summary>In seconds. A piece that a hand drags over the ground comes down every few frames, and has landed only once.</summary>
    const float TimeInAir = 0.12f;

    Floorable? m_Floorable;
    float m_LastLanding = float.NegativeInfinity;

    [SceneData] public SceneObject? ReleaseAudio { get; set; }
    [SceneData] public SceneObject? LandAudio { get; set; }

    /// <summary>Slower than this it lands without a sound; from the second speed on it is as loud as it gets.</summary>
    [SceneData] public float SilentSpeed { get; set; }
    [SceneData] public float LoudSpeed { get; set; }

    protected override void Enabled()
    {
        base.Enabled();
        (m_Floorable = Find<Floorable>())?.OnWillApplyFloor += OnWillApplyFloor;
    }

    protected override void Disabled()
    {
        base.Disabled();
        m_Floorable.OrNull()?.OnWillApplyFloor -= OnWillApplyFloor;
    }

    protected override void OnRelease(Grabbable grabbable, Touch touch) => AudioUtil.PlayAudio(ReleaseAudio);

    void OnWillApplyFloor(Floorable floorable, FloorPoint point)
    {
        bool hasFlown = Clock.Now - m_LastLanding > TimeInAir;
        m_LastLanding = Clock.Now;
        float speed = -Vector2.Dot(floorable.Moveable?.Velocity ?? default, point.Normal);
        if (!hasFlown || speed <= SilentSpeed || AudioUtil.PlayAudio(LandAudio) is not { } voice)
            return;
        voice.Volume *= Math.Clamp(speed / LoudSpeed, 0.15f, 1);
    }
}
