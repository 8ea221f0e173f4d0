using DezoPlayset.Flooring;
using DezoPlayset.Rigs;

namespace DezoPlayset.Core;

/// <summary>What swings when its piece hangs in the air stands still when the piece stands on a floor.</summary>
public sealed partial class StillOnFloor : Component
{
    Floorable? m_Followed;

    [SceneData] public MotionReactor? Reactor { get => field = field.OrNull() ?? Find<MotionReactor>(); set; }

    protected override void Enabled()
    {
        if ((m_Followed = FindAbove<Floorable>()) is not { } floorable)
            return;
        floorable.OnDidApplyFloor += OnDidApplyFloor;
        floorable.OnDidLeaveFloor += OnDidLeaveFloor;
    }

    protected override void Disabled()
    {
        if (m_Followed.OrNull() is not { } floorable)
            return;
        floorable.OnDidApplyFloor -= OnDidApplyFloor;
        floorable.OnDidLeaveFloor -= OnDidLeaveFloor;
    }

    void OnDidApplyFloor(Floorable floorable, FloorPoint point) => Reactor?.IsEnabled = false;
    void OnDidLeaveFloor(Floorable floorable, FloorPoint point) => Reactor?.IsEnabled = true;
}
