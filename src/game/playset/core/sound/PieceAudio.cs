using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoTouch;

namespace DezoPlayset.Audio;

/// <summary>What a piece sounds like when it is let go, and when it comes down: the harder, the louder.</summary>
public sealed partial class PieceAudio : Component
{
    Grabbable? m_Grabbable;
    Floorable? m_Floorable;

    [SceneData] public SceneObject? ReleaseAudio { get; set; }
    [SceneData] public SceneObject? LandAudio { get; set; }

    /// <summary>Slower than this it lands without a sound; from the second speed on it is as loud as it gets.</summary>
    [SceneData] public float SilentSpeed { get; set; }
    [SceneData] public float LoudSpeed { get; set; }

    protected override void Enabled()
    {
        (m_Grabbable = Find<Grabbable>())?.OnRelease += OnRelease;
        (m_Floorable = Find<Floorable>())?.OnWillApplyFloor += OnWillApplyFloor;
    }

    protected override void Disabled()
    {
        m_Grabbable.OrNull()?.OnRelease -= OnRelease;
        m_Floorable.OrNull()?.OnWillApplyFloor -= OnWillApplyFloor;
    }

    void OnRelease(Grabbable grabbable, Touch touch) => AudioUtil.PlayAudio(ReleaseAudio);

    void OnWillApplyFloor(Floorable floorable, FloorPoint point)
    {
        float speed = -Vector2.Dot(floorable.Moveable?.Velocity ?? default, point.Normal);
        if (speed <= SilentSpeed || AudioUtil.PlayAudio(LandAudio) is not { } voice)
            return;
        voice.Volume *= Math.Clamp(speed / LoudSpeed, 0.15f, 1);
    }
}
