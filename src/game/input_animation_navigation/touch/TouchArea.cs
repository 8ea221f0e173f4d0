namespace DezoTouch;

/// <summary>
/// A part of the picture that can be touched. It takes the touches that begin on it and tells every
/// <see cref="ITouchAreaObserver"/> on its own object what becomes of them.
/// </summary>
public partial class TouchArea : Component, IUnboundSingleTouchObserver
{
    /// <summary>The camera through which the area is seen. Without one nothing hits it, except with <see cref="TouchAnywhere"/>.</summary>
    [SceneData] public partial Camera? Camera { get; set; }

    /// <summary>Areas of a higher priority are touched first.</summary>
    [SceneData] public int Priority { get; set => Change(ref field, value); }

    /// <summary>Whether areas behind this one can take the same touch, too.</summary>
    [SceneData] public bool PassTouchesThrough { get; set => Change(ref field, value); }

    /// <summary>Whether the area also takes touches that began where nobody took them and slide in.</summary>
    [SceneData] public bool UseUnboundTouches { get; set; }

    /// <summary>Whether observers are told when a touch that the area holds slides out.</summary>
    [SceneData] public bool DetectTouchExit { get; set; }

    /// <summary>Whether a touch anywhere on the screen hits the area.</summary>
    [SceneData] public bool TouchAnywhere { get; set; }

    /// <summary>Whether at least one of the fingers that it has taken is still down. While the end of the last one is told, none is.</summary>
    public bool IsHeld => TouchDispatcher.Instance?.SingleTouchHandler.GetBinding(this) is { Touches.Count: > 0 };

    public bool HitTest(Touch touch) => HitTest(new Vector3(touch.Position, 0));

    /// <summary>Whether a point of the screen lies on the area; its edges belong to it.</summary>
    public virtual bool HitTest(Vector3 screenPoint)
    {
        if (!IsOn)
            return false;
        if (TouchAnywhere)
            return true;
        if (!Camera.Exists())
            return false;
        Bounds bounds = Bounds;
        Vector3 point = Camera.ScreenToScene(screenPoint with { Z = bounds.Center.Z - Camera.Transform.Position.Z });
        return bounds.Contains(point with { Z = bounds.Center.Z });
    }

    public virtual bool OnTouchBegan(Touch touch)
    {
        if (!HitTest(touch))
            return false;
        Tell(touch, static (observer, area, touch) => observer.OnTouchDown(area, touch));
        return true;
    }

    public virtual void OnTouchMoved(Touch touch)
    {
        if (DetectTouchExit && !HitTest(touch) && HitTest(new Vector3(touch.PreviousPosition, 0)))
            Tell(touch, static (observer, area, touch) => observer.OnTouchExit(area, touch));
    }

    public virtual void OnTouchEnded(Touch touch) => Tell(touch, static (observer, area, touch) => observer.OnTouchUp(area, touch));
    public virtual void OnTouchCancelled(Touch touch) => Tell(touch, static (observer, area, touch) => observer.OnTouchCancelled(area, touch));

    public virtual bool OnUnboundTouchBegan(Touch touch) => false;

    public virtual bool OnUnboundTouchMoved(Touch touch)
    {
        if (!UseUnboundTouches || !HitTest(touch))
            return false;
        Tell(touch, static (observer, area, touch) => observer.OnTouchEnter(area, touch));
        return true;
    }

    public virtual bool OnUnboundTouchEnded(Touch touch) => false;
    public virtual bool OnUnboundTouchCancelled(Touch touch) => false;

    protected override void Enabled() => Register();
    protected override void Disabled() => TouchDispatcher.Instance?.Remove(this);
    protected override void Reset() => UseRendererBounds = true;

    void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value))
            return;
        field = value;
        Register();
    }

    void Register()
    {
        if (IsOn)
            TouchDispatcher.Instance?.Add(this, Priority, !PassTouchesThrough);
    }

    void Tell(Touch touch, Action<ITouchAreaObserver, TouchArea, Touch> what)
    {
        foreach (ITouchAreaObserver observer in FindAll<ITouchAreaObserver>())
            Log.Guard(() => what(observer, this, touch), observer);
    }
}
