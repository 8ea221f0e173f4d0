using DezoTouch;

namespace Quillory.Triggers;

/// <summary>
/// Notices a finger on the box or the ball below it. It is asked before the flyer, and holds only what its delegate takes. A finger that
/// pulls wants to steer: from then on it is free for the flyer.
/// </summary>
public sealed partial class TouchTrigger : Component, ISingleTouchObserver
{
    [SceneData] internal int _priority;
    [SceneData] internal bool _swallowsTouches = true;

    public int Priority { get => _priority; set => _priority = value; }

    /// <summary>Whether a touch that the trigger holds is offered to nobody else.</summary>
    public bool SwallowTouches { get => _swallowsTouches; set => _swallowsTouches = value; }

    public ITouchTriggerDelegate? Delegate { get => field.OrNull(); set; }

    public Touch? Touch { get; private set; }
    public bool IsTouching => Touch is not null;

    [FindAbove] internal partial GameController? GameController { get; }
    [FindBelow] internal partial BoxCollider? Box { get; }
    [FindBelow] internal partial SphereCollider? Sphere { get; }

    public static bool IsPlayer(Collider collider) => PlayerTrigger.IsPlayer(collider);

    public bool OnTouchBegan(Touch touch)
    {
        if (IsTouching || !HitTest(touch) || Delegate?.OnTouchBegan(this, touch) != true)
            return false;
        Touch = touch;
        return true;
    }

    public void OnTouchMoved(Touch touch)
    {
        if (touch != Touch)
            return;
        Delegate?.OnTouchMoved(this, touch);
        if (touch.DistanceMovedInInches < Touch.TapInches)
            return;
        OnTouchEnded(touch);
        TouchDispatcher.Instance?.GiveBack(this, touch);
    }

    public void OnTouchEnded(Touch touch)
    {
        if (touch != Touch)
            return;
        Touch = null;
        Delegate?.OnTouchEnded(this, touch);
    }

    public void OnTouchCancelled(Touch touch)
    {
        if (touch != Touch)
            return;
        Touch = null;
        Delegate?.OnTouchCancelled(this, touch);
    }

    public bool HitTest(Touch touch)
    {
        Camera? camera = GameController?.CameraController?.Camera;
        return Game.HitTest(Box, camera, touch.Position.X, touch.Position.Y) || Game.HitTest(Sphere, camera, touch.Position.X, touch.Position.Y);
    }

    protected override void Enabled() => TouchDispatcher.Instance?.Add(this, Priority, SwallowTouches);

    protected override void Disabled()
    {
        // Nobody would tell it any more that the finger is gone.
        Touch = null;
        TouchDispatcher.Instance?.Remove(this);
    }
}
