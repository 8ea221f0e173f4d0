using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Panning;

/// <summary>Moves the view after the finger that drags it.</summary>
public sealed partial class PanDragger : GrabListener, IMoveable
{
    const float SmallestMotionScale = 0.001f;

    public event Action? DidGrab;
    public event Action? DidApplyDragForce;

    [SceneData, Find] public partial PanBounds? Bounds { get; set; }
    [SceneData, Find] public partial PanGrabber? Grabber { get; set; }

    /// <summary>The scenery that is moved.</summary>
    [SceneData, FindBelow] public partial Moveable? Moveable { get; set; }
    [SceneData] public partial PanTargetTracker? TargetTracker { get; set; }

    /// <summary>The velocity of the scenery as a part of the way that it goes in a step.</summary>
    [SceneData] public float MotionScale { get => Math.Max(SmallestMotionScale, field); set; }

    /// <summary>The part of the way to the finger that a step closes.</summary>
    [SceneData] public float Stiffness { get; set; }

    /// <summary>Where the drag wants the scenery; never farther past an end than the view can be pulled.</summary>
    public Vector2 TargetPosition { get; set => field = ClampedTargetPosition(value); }

    /// <summary>Where the finger was in the last step.</summary>
    public Vector2 TouchPosition { get; private set; }

    public Grabbable? Grabbable => Grabber?.Grabbable;
    public bool IsGrabbed => Grabbable?.IsGrabbed ?? false;

    /// <summary>How far the finger has moved since the last step.</summary>
    public Vector2 DragVector => Grabbable is { } grabbable ? grabbable.TouchPosition - TouchPosition : Vector2.Zero;

    /// <summary>
    /// The part of the way to the finger that a step closes now. It grows with the way of the finger, so that a touch that turns out to be
    /// a tap hardly moves the view.
    /// </summary>
    public float Response => Grabber is { DragOverAllowance: > 0 } grabber
        ? Stiffness * Math.Min(1, grabber.DistanceDragged / grabber.DragOverAllowance)
        : Stiffness;

    public void ApplyDragForce()
    {
        if (!IsGrabbed || Moveable is not { } moveable)
            return;
        TargetPosition += DragVector;
        moveable.Velocity = new(MotionScale * Response * (TargetPosition.X - moveable.Position.X), 0);
        DidApplyDragForce?.Invoke();
        UpdateTouchPosition();
    }

    public Vector2 ClampedTargetPosition(Vector2 point) => point - (Bounds?.GetOverbleed(point) ?? Vector2.Zero);

    public void UpdateTouchPosition() => TouchPosition = Grabbable?.TouchPosition ?? TouchPosition;

    protected override Grabbable? Heard => Grabbable;

    protected override void OnGrab(Grabbable grabbable, Touch touch)
    {
        if (Moveable is { } moveable)
        {
            TargetPosition = moveable.Position;
            moveable.Velocity = Vector2.Zero;
        }
        UpdateTouchPosition();
        DidGrab?.Invoke();
    }

    protected override void OnRelease(Grabbable grabbable, Touch touch) => TargetTracker?.RecalculateAnchors();
}
