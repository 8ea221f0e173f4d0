using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Panning;

/// <summary>Lets the view follow a piece for as long as a finger holds it.</summary>
public sealed partial class GrabbedPanTarget : Component
{
    Cached<PanTargetTracker> m_Tracker;
    Grabbable? m_Followed;

    [SceneData] public Grabbable? Grabbable { get => field = field.OrNull() ?? FindAbove<Grabbable>(); set; }
    [SceneData] public Moveable? Moveable { get => field = field.OrNull() ?? FindAbove<Moveable>(); set; }

    PanTargetTracker? Tracker => m_Tracker.Get(this, static target => target.FindAbove<PanTargetTracker>());

    protected override void Enabled()
    {
        m_Followed = Grabbable;
        m_Followed?.OnGrab += OnGrab;
        m_Followed?.OnRelease += OnRelease;
    }

    protected override void Disabled()
    {
        m_Followed.OrNull()?.OnGrab -= OnGrab;
        m_Followed.OrNull()?.OnRelease -= OnRelease;
    }

    void OnGrab(Grabbable grabbable, Touch touch) => Tracker?.Add(Moveable, Vector2.Zero);
    void OnRelease(Grabbable grabbable, Touch touch) => Tracker?.Remove(Moveable);
}
