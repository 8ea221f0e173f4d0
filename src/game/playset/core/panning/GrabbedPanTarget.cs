using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Panning;

/// <summary>Lets the view follow a piece for as long as a finger holds it.</summary>
public sealed partial class GrabbedPanTarget : GrabListener
{
    Cached<PanTargetTracker> m_Tracker;

    [SceneData] public Grabbable? Grabbable { get => field = field.OrNull() ?? FindAbove<Grabbable>(); set; }
    [SceneData] public Moveable? Moveable { get => field = field.OrNull() ?? FindAbove<Moveable>(); set; }

    PanTargetTracker? Tracker => m_Tracker.Get(this, static target => target.FindAbove<PanTargetTracker>());

    protected override Grabbable? FindGrabbable() => Grabbable;
    protected override void OnGrab(Grabbable grabbable, Touch touch) => Tracker?.Add(Moveable, Vector2.Zero);
    protected override void OnRelease(Grabbable grabbable, Touch touch) => Tracker?.Remove(Moveable);
}
