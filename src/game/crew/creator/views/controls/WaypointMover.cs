using DezoPlayset.Core;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>Springs a body to one of several places and tells when it is there. Only x and y count.</summary>
public sealed partial class WaypointMover : Component
{
    const float RestSpeedSquared = 0.001f, RestDistanceSquared = 0.0001f;

    /// <summary>The square of the speed below which a body that has arrived lies still, in scene units a frame. Less can't be seen, and everything on the body can rest, too.</summary>
    const float StillnessSquared = 1e-10f;

    /// <summary>Raised when the body has arrived, with the number of the waypoint, or -1 and the place when it is none of them.</summary>
    public event Action<int, Transform?>? DidReachWaypoint;

    /// <summary>Where the body goes.</summary>
    public Transform? TargetTransform { get => field.OrNull(); set; }

    [SceneData, FindBelow] public partial Moveable? Moveable { get; set; }

    /// <summary>The part of the way that a frame adds to the speed. At 0 nothing ever arrives.</summary>
    [SceneData] public float Spring { get; set; }

    /// <summary>The part of the speed that is lost in a frame.</summary>
    [SceneData] public float Damping { get; set; }

    /// <summary>Whether places are compared as their parents see them.</summary>
    [SceneData] public bool UseLocalPositions { get; set; }
    [SceneData] public Transform?[] WaypointTransforms { get; set; } = [];

    /// <summary>Whether the body begins by going to the first waypoint, unless it has a target already.</summary>
    [SceneData] public bool MoveOnStart { get; set; }

    public bool IsAtTargetPosition => TargetTransform is not { } target || Moveable is not { } moveable
        || VelocityOf(moveable).LengthSquared() < RestSpeedSquared && WayTo(target, moveable).LengthSquared() < RestDistanceSquared;

    public void MoveTo(int waypointIndex, bool animated) => MoveTo(GetWaypointTransform(waypointIndex), animated);

    public void MoveTo(Moveable? moveable, bool animated)
    {
        if (moveable.Exists())
            MoveTo(moveable.Transform, animated);
    }

    /// <summary>Sends the body to a place, or puts it there at once. If there is no way to go, whoever listens hears of the arrival before the call returns.</summary>
    public void MoveTo(Transform? transform, bool animated)
    {
        TargetTransform = transform;
        if (!animated && TargetTransform is { } target && Moveable is { } moveable)
        {
            if (UseLocalPositions)
                moveable.LocalPosition = target.LocalPosition.AsVector2();
            else
                moveable.Position = target.Position.AsVector2();
            moveable.Velocity = Vector2.Zero;
        }
        if (IsAtTargetPosition)
            TellArrival();
    }

    public void MoveToNext(bool animated)
    {
        int next = Math.Max(GetWaypointIndex(TargetTransform), 0) + 1;
        MoveTo(GetWaypointTransform(WaypointTransforms.Length > 0 ? next % WaypointTransforms.Length : 0), animated);
    }

    public void MenuMoveToFirst() => MoveTo(0, animated: true);
    public void MenuMoveToNext() => MoveToNext(animated: true);

    public Transform? GetWaypointTransform(int index) => index >= 0 && index < WaypointTransforms.Length ? WaypointTransforms[index].OrNull() : null;
    public int GetWaypointIndex(Transform? transform) => transform is null ? -1 : Array.IndexOf(WaypointTransforms, transform);
    public bool IsAtWaypoint(int index) => GetWaypointTransform(index) is { } waypoint && waypoint == TargetTransform && IsAtTargetPosition;

    protected override void Start()
    {
        if (MoveOnStart && TargetTransform is null)
            TargetTransform = GetWaypointTransform(0);
    }

    protected override void Update()
    {
        if (TargetTransform is not { } target || Moveable is not { } moveable)
            return;
        bool wasThere = IsAtTargetPosition;
        Vector2 velocity = (VelocityOf(moveable) + WayTo(target, moveable) * Spring) * (1 - Damping);
        if (wasThere && velocity.LengthSquared() < StillnessSquared)
            return;
        if (UseLocalPositions)
            moveable.LocalVelocity = velocity;
        else
            moveable.Velocity = velocity;
        moveable.ApplyVelocity();
        if (wasThere || !IsAtTargetPosition)
            return;
        moveable.Velocity = Vector2.Zero;
        TellArrival();
    }

    Vector2 VelocityOf(Moveable moveable) => UseLocalPositions ? moveable.LocalVelocity : moveable.Velocity;

    Vector2 WayTo(Transform target, Moveable moveable) => UseLocalPositions
        ? target.LocalPosition.AsVector2() - moveable.LocalPosition
        : target.Position.AsVector2() - moveable.Position;

    void TellArrival() => DidReachWaypoint?.Invoke(GetWaypointIndex(TargetTransform), TargetTransform);
}
