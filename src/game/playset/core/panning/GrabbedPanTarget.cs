using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Panning;

/// <summary>Lets the view follow a piece for as long as a finger holds it.</summary>
public sealed partial class GrabbedPanTarget : GrabListener
{
    [SceneData, FindAbove] public partial Grabbable? Grabbable { get; set; }
    [SceneData, FindAbove] public partial Moveable? Moveable { get; set; }

    [FindAbove] partial PanTargetTracker? Tracker { get; }

    protected override Grabbable? Heard => Grabbable;
    protected override void OnGrab(Grabbable grabbable, Touch touch) => Tracker?.Add(Moveable, Vector2.Zero);
    protected override void OnRelease(Grabbable grabbable, Touch touch) => Tracker?.Remove(Moveable);
}
