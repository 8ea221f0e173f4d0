using DezoTouch;

namespace DezoPlayset.Core;

/// <summary>Hears when a finger takes hold of its object and lets it go, for as long as it is on.</summary>
public abstract partial class GrabListener : Component
{
    /// <summary>What the listener hears, asked for each time it comes on.</summary>
    protected virtual Grabbable? Heard => Find<Grabbable>();

    [ListensTo(nameof(Heard))]
    protected virtual void OnGrab(Grabbable grabbable, Touch touch) { }

    [ListensTo(nameof(Heard))]
    protected virtual void OnRelease(Grabbable grabbable, Touch touch) { }
}
