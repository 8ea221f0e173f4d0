using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoTouch;

namespace DezoPlayset.Audio;

/// <summary>What a piece sounds like when it is taken, let go, and comes down: the harder, the louder.</summary>
public sealed partial class PieceAudio : Component
{
    Grabbable? m_Grabbable;
    Floorable? m_Floorable;

    [SceneData] public SceneObject? GrabAudio { get; set; }
    [SceneData] public SceneObject? ReleaseAudio { get; set; }
    [SceneData] public SceneObject? LandAudio { get; set; }

    /// <summary>Slower than this it lands without a sound; from the second speed on it is as loud as it gets.</summary>
    [SceneData] public float SilentSpeed { get; set; }
    [SceneData] public float LoudSpeed { get; set; }

    protected override void Enabled()
    {
        if ((m_Grabbable = Find<Grabbable>()) is { } grabbable)
        {
            grabbable.OnGrab += OnGrab;
            grabbable.OnRelease += OnRelease;
        }
        if ((m_Floorable = Find<Floorable>()) is { } floorable)
            floorable.OnWillApplyFloor += OnWillApplyFloor;
    }

    protected override void Disabled()
    {
        if (m_Grabbable.OrNull() is { } grabbable)
        {
            grabbable.OnGrab -= OnGrab;
            grabbable.OnRelease -= OnRelease;
        }
        if (m_Floorable.OrNull() is { } floorable)
            floorable.OnWillApplyFloor -= OnWillApplyFloor;
    }

    void OnGrab(Grabbable grabbable, Touch touch) => AudioUtil.PlayAudio(GrabAudio);
    void OnRelease(Grabbable grabbable, Touch touch) => AudioUtil.PlayAudio(ReleaseAudio);

    void OnWillApplyFloor(Floorable floorable, FloorPoint point)
    {
        float speed = -Vector2.Dot(floorable.Moveable?.Velocity ?? default, point.Normal);
        if (speed <= SilentSpeed || AudioUtil.PlayAudio(LandAudio) is not { } voice)
            return;
        voice.Volume *= Math.Clamp(speed / LoudSpeed, 0.15f, 1);
    }
}
