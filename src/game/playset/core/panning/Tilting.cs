// Companions of the components that pan the view. Each joins in when its partner does its work, and does the same up and down
// with the partner's settings. Without them the view only goes to the sides.

namespace DezoPlayset.Panning;

/// <summary>Moves the view up and down after the finger that drags it.</summary>
public sealed partial class TiltDragger : Component
{
    [SceneData] public partial PanDragger? PanDragger { get; set; }
    [SceneData] public partial TiltBounds? Bounds { get; set; }

    /// <summary>Where the drag wants the scenery; never farther past an end than the view can be pulled.</summary>
    public Vector2 TargetPosition { get; set => field = ClampedTargetPosition(value); }

    /// <summary>
    /// The part of the way to the finger that a step closes. It is full from the beginning: no tap moves a finger far up or down.
    /// </summary>
    public float Response => PanDragger?.Stiffness ?? 0;

    public Vector2 ClampedTargetPosition(Vector2 point) => point - (Bounds?.GetOverbleed(point) ?? Vector2.Zero);

    [ListensTo(nameof(PanDragger), nameof(PanDragger.DidGrab))]
    void ResetTargetPosition() => TargetPosition = PanDragger?.Moveable?.Position ?? default;

    [ListensTo(nameof(PanDragger), nameof(PanDragger.DidApplyDragForce))]
    void ApplyDragForce()
    {
        if (PanDragger is not { Moveable: { } moveable } dragger)
            return;
        TargetPosition += dragger.DragVector;
        moveable.Velocity = moveable.Velocity with { Y = dragger.MotionScale * Response * (TargetPosition.Y - moveable.Position.Y) };
    }
}

/// <summary>Lets the view take a finger that has gone far enough up or down.</summary>
public sealed partial class TiltGrabber : Component
{
    [SceneData] public partial PanGrabber? PanGrabber { get; set; }

    /// <summary>How far the finger has gone up and down since it took hold.</summary>
    public float DistanceDragged { get; private set; }

    [ListensTo(nameof(PanGrabber), nameof(PanGrabber.DidBeginDrag))]
    void ResetDistanceDragged() => DistanceDragged = 0;

    [ListensTo(nameof(PanGrabber), nameof(PanGrabber.UnboundTouchDragged))]
    void UpdateDistanceDragged(Vector2 delta) => DistanceDragged += Math.Abs(delta.Y);

    [ListensTo(nameof(PanGrabber), nameof(PanGrabber.ForceClaimUnboundTouch))]
    bool IsDragOverExpired() => DistanceDragged > PanGrabber?.DragOverAllowance;
}

/// <summary>Springs the view back when it has been pulled past its upper or lower end.</summary>
public sealed partial class TiltLimiter : Component
{
    [SceneData] public partial PanLimiter? PanLimiter { get; set; }
    [SceneData] public partial TiltBounds? Bounds { get; set; }

    [ListensTo(nameof(PanLimiter), nameof(PanLimiter.DidApplyLimiter))]
    void ApplyLimiter()
    {
        if (PanLimiter is not { Moveable: { } moveable } limiter || Bounds is not { } bounds)
            return;
        float bleed = bounds.GetBleed(moveable.Position).Y;
        if (bleed != 0)
            moveable.Velocity = moveable.Velocity with { Y = limiter.Limit(moveable.Velocity.Y, bleed, bounds.GetBleedRemaining(moveable.Position).Y) };
    }
}
