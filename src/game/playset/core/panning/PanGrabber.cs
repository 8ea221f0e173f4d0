using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Panning;

/// <summary>
/// Decides which finger moves the view. It grabs the view with every new touch and leaves the touch to whoever else wants it;
/// only when nobody does and the finger has gone far enough sideways does it take the touch for itself.
/// </summary>
public sealed partial class PanGrabber : Component, IGrabbable, IUnboundSingleTouchObserver
{
    public event Action? DidBeginDrag;

    /// <summary>Raised with the way in the scene of a finger that nobody has claimed yet.</summary>
    public event Action<Vector2>? UnboundTouchDragged;

    /// <summary>Asked whether the touch is to be claimed at once; one that says yes is enough.</summary>
    public event Func<bool>? ForceClaimUnboundTouch;

    [SceneData, FindBelow] public partial Camera? Camera { get; set; }
    [SceneData, Find] public partial Grabbable? Grabbable { get; set; }

    /// <summary>Whether new touches grab the view.</summary>
    [SceneData] public bool IsGrabEnabled { get; set; } = true;

    /// <summary>How far sideways a finger goes before it belongs to the view, in scene units.</summary>
    [SceneData] public float DragOverAllowance { get; set; }
    [SceneData] public int Priority { get; set; }

    /// <summary>How far the finger has gone sideways since it took hold, back and forth.</summary>
    public float DistanceDragged { get; private set; }

    /// <summary>The touch that belongs to the view and to nobody else.</summary>
    public Touch? Touch { get; private set; }

    public Vector2 Position => Transform.Position.AsVector2();
    public bool IsGrabbed => Grabbable?.IsGrabbed ?? false;
    public bool IsDragOverExpired => DistanceDragged > DragOverAllowance;

    public bool IsUnboundTouchClaimForced
    {
        get
        {
            foreach (Func<bool> isForced in Delegate.EnumerateInvocationList(ForceClaimUnboundTouch))
            {
                if (isForced())
                    return true;
            }
            return false;
        }
    }

    public bool OnTouchBegan(Touch touch)
    {
        Grab(touch);
        return false;
    }

    public void OnTouchMoved(Touch touch) { }
    public void OnTouchEnded(Touch touch) => Release(touch);
    public void OnTouchCancelled(Touch touch) => Release(touch);

    public bool OnUnboundTouchBegan(Touch touch) => Claim(touch);

    public bool OnUnboundTouchMoved(Touch touch)
    {
        UpdateDistanceDragged(touch);
        return Claim(touch);
    }

    public bool OnUnboundTouchEnded(Touch touch)
    {
        Release(touch);
        return false;
    }

    public bool OnUnboundTouchCancelled(Touch touch) => OnUnboundTouchEnded(touch);

    /// <summary>Lets a finger grab the view, unless another one moves it already.</summary>
    public void Grab(Touch touch)
    {
        if (IsGrabEnabled && Touch is null)
            Grabbable?.Grab(Camera, touch);
    }

    public void Release(Touch touch) => Grabbable?.Release(touch);

    protected override void Enabled() => TouchDispatcher.Instance?.Add(this, Priority);

    protected override void Disabled()
    {
        // The dispatcher won't tell any more when the finger is lifted.
        Grabbable?.Release(Grabbable.Touch);
        TouchDispatcher.Instance?.Remove(this);
    }

    protected override void Update() => ReleaseBoundTouch();

    /// <summary>Lets go of a touch that somebody else has taken.</summary>
    void ReleaseBoundTouch()
    {
        if (Grabbable is { IsGrabbed: true, Touch: { HasEverBeenBound: true } touch } grabbable && touch != Touch)
            grabbable.Release(touch);
    }

    bool Claim(Touch touch)
    {
        if (!IsCurrentTouch(touch) || !(IsDragOverExpired || IsUnboundTouchClaimForced))
            return false;
        Touch = touch;
        return true;
    }

    bool IsCurrentTouch(Touch touch) => Grabbable?.Touch == touch;

    void UpdateDistanceDragged(Touch touch)
    {
        if (!IsCurrentTouch(touch))
            return;
        Vector2 delta = ToScene(touch.Position) - ToScene(touch.PreviousPosition);
        DistanceDragged += Math.Abs(delta.X);
        UnboundTouchDragged?.Invoke(delta);
    }

    Vector2 ToScene(Vector2 screenPoint) => Camera?.ScreenToScene(screenPoint.AsVector3()).AsVector2() ?? Position;

    [ListensTo(nameof(Grabbable))]
    void OnGrab(Grabbable grabbable, Touch touch)
    {
        DistanceDragged = 0;
        DidBeginDrag?.Invoke();
    }

    [ListensTo(nameof(Grabbable))]
    void OnRelease(Grabbable grabbable, Touch touch) => Touch = null;
}
