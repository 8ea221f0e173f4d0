using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Spots.Common;

/// <summary>Moves a <see cref="SlidingPanel"/> in every frame of the scene.</summary>
public sealed partial class SlidingPanelDriver : SpotDriver
{
    [SceneData, FindBelow] public partial SlidingPanel? SlidingPanel { get; set; }

    public override void UpdateDriver() => SlidingPanel?.UpdateSlider();
}

/// <summary>Steps two panels that go opposite ways, like a pair of shutters: the one that was held last takes the other along.</summary>
public sealed partial class DualSlidingPanelDriver : SpotDriver
{
    [SceneData] public partial SlidingPanel? SlidingPanelA { get; set; }
    [SceneData] public partial SlidingPanel? SlidingPanelB { get; set; }

    public SlidingPanel? ActivePanel { get => field.OrNull(); private set; }
    public SlidingPanel? IdlePanel { get => field.OrNull(); private set; }

    /// <summary>What a finger holds now of the two panels. Another finger on the other panel changes nothing.</summary>
    public Grabbable? CurrentGrabbable { get => field.OrNull(); private set; }

    Grabbable? GrabbableA => SlidingPanelA?.Grabbable;
    Grabbable? GrabbableB => SlidingPanelB?.Grabbable;

    public override void UpdateDriver()
    {
        if (ActivePanel is not { } active || IdlePanel is not { } idle)
            return;
        active.UpdateSlider();
        idle.UpdateSlider(active.Grabbable is { IsGrabbed: true }, -active.DragForce);
    }

    protected override void Disabled()
    {
        base.Disabled();
        CurrentGrabbable = null;
    }

    [ListensTo(nameof(GrabbableA)), ListensTo(nameof(GrabbableB))]
    void OnGrab(Grabbable grabbable, Touch touch)
    {
        if (CurrentGrabbable is not null)
            return;
        CurrentGrabbable = grabbable;
        (ActivePanel, IdlePanel) = grabbable == GrabbableA ? (SlidingPanelA, SlidingPanelB) : (SlidingPanelB, SlidingPanelA);
    }

    [ListensTo(nameof(GrabbableA)), ListensTo(nameof(GrabbableB))]
    void OnRelease(Grabbable grabbable, Touch touch)
    {
        if (grabbable != CurrentGrabbable)
            return;
        CurrentGrabbable = null;
        IdlePanel?.SimulateOnRelease(touch.IsTap);
    }
}
