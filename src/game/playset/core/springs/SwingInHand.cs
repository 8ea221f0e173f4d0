using DezoPlayset.Flooring;
using DezoPlayset.Rigs;
using DezoTouch;

namespace DezoPlayset.Core;

/// <summary>Lets a piece swing only while it hangs from a finger: on the floor it stands firm, and in free fall nothing pulls at it.</summary>
public sealed partial class SwingInHand : Component
{
    Grabbable? m_Grabbable;
    Floorable? m_Floorable;

    [SceneData] public MotionReactor? Reactor { get => field = field.OrNull() ?? Find<MotionReactor>(); set; }

    protected override void Enabled()
    {
        if ((m_Grabbable = FindAbove<Grabbable>()) is { } grabbable)
        {
            grabbable.OnGrab += OnGrabOrRelease;
            grabbable.OnRelease += OnGrabOrRelease;
        }
        if ((m_Floorable = FindAbove<Floorable>()) is { } floorable)
        {
            floorable.OnDidApplyFloor += OnApplyOrLeaveFloor;
            floorable.OnDidLeaveFloor += OnApplyOrLeaveFloor;
        }
        Refresh();
    }

    protected override void Disabled()
    {
        if (m_Grabbable.OrNull() is { } grabbable)
        {
            grabbable.OnGrab -= OnGrabOrRelease;
            grabbable.OnRelease -= OnGrabOrRelease;
        }
        if (m_Floorable.OrNull() is { } floorable)
        {
            floorable.OnDidApplyFloor -= OnApplyOrLeaveFloor;
            floorable.OnDidLeaveFloor -= OnApplyOrLeaveFloor;
        }
    }

    void OnGrabOrRelease(Grabbable grabbable, Touch touch) => Refresh();
    void OnApplyOrLeaveFloor(Floorable floorable, FloorPoint point) => Refresh();
    void Refresh() => Reactor?.IsEnabled = m_Grabbable is { IsGrabbed: true } && m_Floorable?.CurrentFloor is null;
}
