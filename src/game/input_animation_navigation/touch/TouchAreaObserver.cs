namespace DezoTouch;

/// <summary>Hears what touches do to the touch area on the same object.</summary>
public interface ITouchAreaObserver
{
    void OnTouchCancelled(TouchArea touchArea, Touch touch);
    void OnTouchDown(TouchArea touchArea, Touch touch);

    /// <summary>Called when a touch that began elsewhere has slid in and belongs to the area now.</summary>
    void OnTouchEnter(TouchArea touchArea, Touch touch);

    /// <summary>Called when a touch has slid out; it still belongs to the area.</summary>
    void OnTouchExit(TouchArea touchArea, Touch touch);

    /// <summary>Called when the finger is lifted, wherever it is by then.</summary>
    void OnTouchUp(TouchArea touchArea, Touch touch);
}

/// <summary>Lets code follow an area without a component of its own.</summary>
public partial class TouchAreaObserver : Component, ITouchAreaObserver
{
    public delegate void Delegate(TouchArea touchArea, Touch touch);

    public Delegate? TouchCancelledDelegate { get; set; }
    public Delegate? TouchDownDelegate { get; set; }
    public Delegate? TouchEnterDelegate { get; set; }
    public Delegate? TouchExitDelegate { get; set; }
    public Delegate? TouchUpDelegate { get; set; }

    public void OnTouchCancelled(TouchArea touchArea, Touch touch) => Call(TouchCancelledDelegate, touchArea, touch);
    public void OnTouchDown(TouchArea touchArea, Touch touch) => Call(TouchDownDelegate, touchArea, touch);
    public void OnTouchEnter(TouchArea touchArea, Touch touch) => Call(TouchEnterDelegate, touchArea, touch);
    public void OnTouchExit(TouchArea touchArea, Touch touch) => Call(TouchExitDelegate, touchArea, touch);
    public void OnTouchUp(TouchArea touchArea, Touch touch) => Call(TouchUpDelegate, touchArea, touch);

    void Call(Delegate? callback, TouchArea touchArea, Touch touch)
    {
        if (IsEnabled)
            callback?.Invoke(touchArea, touch);
    }
}
