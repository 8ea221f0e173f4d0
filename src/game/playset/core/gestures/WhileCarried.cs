using System.Collections;
using DezoPlayset.Core;
using DezoPlayset.Sockets;
using DezoTouch;

namespace DezoPlayset.Gestures;

/// <summary>
/// Switches an object on while a finger carries its piece. What is to happen in the meantime lies on that object:
/// a <see cref="Lean"/>, a <see cref="Wind"/>, a sound that lasts.
/// </summary>
public sealed partial class WhileCarried : GrabListener
{
    [SceneData] public partial SceneObject? Gesture { get; set; }

    /// <summary>How long the piece is carried before the object is switched on, in seconds.</summary>
    [SceneData] public float Delay { get; set; }

    /// <summary>How long the object stays on once the piece has been let go, in seconds.</summary>
    [SceneData] public float Linger { get; set; }

    /// <summary>Whether the object stays on for as long as the piece stands on somebody's head, too.</summary>
    [SceneData] public bool GoesOnOnHeads { get; set; }

    [Find] partial Socketable? Socketable { get; }

    protected override void OnGrab(Grabbable grabbable, Touch touch) => Begin(true, Delay);
    protected override void OnRelease(Grabbable grabbable, Touch touch) => Begin(false, Linger);

    /// <summary>Begins at once if somebody has the piece on the head already: they were out of sight, or the child was at home.</summary>
    protected override void Enabled()
    {
        if (!GoesOnOnHeads || !IsOnHead())
            return;
        Gesture?.IsActive = true;
        StartRoutine(Switch(false, Linger));
    }

    protected override void Disabled() => Gesture?.IsActive = false;

    void Begin(bool isActive, float delay)
    {
        StopAllRoutines();
        if (delay > 0 && IsOn)
            StartRoutine(Switch(isActive, delay));
        else
            Gesture?.IsActive = isActive;
    }

    IEnumerator Switch(bool isActive, float delay)
    {
        yield return Wait.Seconds(delay);
        while (!isActive && GoesOnOnHeads && IsOnHead())
            yield return null;
        Gesture?.IsActive = isActive;
    }

    /// <summary>Whether somebody carries the piece on the head, be it on top of a hat.</summary>
    bool IsOnHead()
    {
        for (Socket? place = Socketable?.Socket; place is not null; place = place.Socketable?.Socket)
        {
            if (AlignableUtil.GetAnchor<FaceAnchor>(place.Owner) is not null)
                return true;
        }
        return false;
    }
}
