using DezoTouch;

namespace DezoPlayset.Core;

public enum GrabberMode
{
    /// <summary>Further fingers on a held object are ignored.</summary>
    FirstTouch = 0,
    /// <summary>The latest finger takes the object over.</summary>
    LastTouch = 1,
}

/// <summary>Lets fingers on the touch area beside it take hold of the object.</summary>
public sealed partial class TouchAreaGrabber : Component, ITouchAreaObserver
{
    [SceneData] public GrabberMode Mode { get; set; }

    /// <summary>What fingers take hold of. Unless it is set: the object itself.</summary>
    [SceneData, FindBelow] public partial Grabbable? Grabbable { get; set; }

    public void OnTouchDown(TouchArea touchArea, Touch touch) => Grab(touchArea, touch);
    public void OnTouchEnter(TouchArea touchArea, Touch touch) => Grab(touchArea, touch);
    public void OnTouchUp(TouchArea touchArea, Touch touch) => Grabbable?.Release(touch);
    public void OnTouchCancelled(TouchArea touchArea, Touch touch) => Grabbable?.Release(touch);

    /// <summary>Does nothing: a finger that slides off keeps its hold.</summary>
    public void OnTouchExit(TouchArea touchArea, Touch touch) { }

    void Grab(TouchArea touchArea, Touch touch)
    {
        if (Grabbable is { } grabbable && (Mode == GrabberMode.LastTouch || !grabbable.IsGrabbed))
            grabbable.Grab(touchArea.Camera, touch);
    }
}
