using DezoPlayset.Core;
using DezoPlayset.Eating;
using DezoPlayset.Panning;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoTouch;

namespace DezoPlayset.Spots.Vehicles;

/// <summary>
/// Lets a finger drive a vehicle that pulls it, or somebody who sits in it. The one that came last drives. While the vehicle
/// itself is held, the view follows it. Food on a seat drives nowhere.
/// </summary>
public sealed partial class VehicleDragger : Component
{
    /// <summary>The speed below which a vehicle that is pulled has come to the end of its track, in scene units a step.</summary>
    const float Slowest = 0.01f;

    DetachOnPluck[]? m_Plucks;
    Collider2D[] m_Colliders = [];

    /// <summary>The way from the chassis to the finger, when that took hold.</summary>
    Vector2 m_GrabOffset;

    /// <summary>The part of the way to the finger that the vehicle goes in a step.</summary>
    [SceneData] public float Response { get; set; }

    /// <summary>How far a finger has to pull a rider on, where the vehicle can't follow any more, to take them out, in scene units.</summary>
    [SceneData] public float ReachAtEnd { get; set; } = float.PositiveInfinity;

    [SceneData] public Moveable?[] PanTargets { get; set; } = [];

    [Find] public partial Grabbable? Grabbable { get; }
    [Find] public partial VehicleMover? Mover { get; }
    [FindBelow] public partial VehicleSuspension? Suspension { get; }
    [FindAbove] public partial PanTargetTracker? PanTargetTracker { get; }

    /// <summary>The seats from which riders can be pulled, as they were at the first look.</summary>
    public IReadOnlyList<DetachOnPluck> Plucks => m_Plucks ??= this.FindAllOwn<DetachOnPluck>();

    /// <summary>The hold by which a finger drives the vehicle now: its own, or that of a rider.</summary>
    public Grabbable? ActiveGrabbable { get => field.OrNull(); private set; }

    public bool IsGrabbed => ActiveGrabbable is not null;

    /// <summary>Drives the vehicle towards the finger for one step.</summary>
    public void UpdateDragger()
    {
        if (ActiveGrabbable is not { } grabbable || Mover is not { } mover)
            return;
        Vector2 way = grabbable.TouchPosition - m_GrabOffset - mover.Position, drive = Response * way;
        mover.Velocity = drive;
        Suspension?.ApplyForce(drive);
        // However far a hurried finger is ahead, a vehicle on its way follows.
        if (Math.Abs(way.X) > ReachAtEnd && Math.Abs(mover.Velocity.X) < Slowest)
            TakeOut(grabbable);
    }

    /// <summary>Sets the way from the vehicle to the finger; ignored for one that doesn't drive.</summary>
    public void SetGrabOffset(Grabbable grabbable, Vector2 offset)
    {
        if (grabbable == ActiveGrabbable)
            m_GrabOffset = offset;
    }

    public void AddPanTargets()
    {
        foreach (Moveable? target in PanTargets)
            PanTargetTracker?.Add(target, Vector2.Zero);
    }

    public void RemovePanTargets()
    {
        foreach (Moveable? target in PanTargets)
            PanTargetTracker?.Remove(target);
    }

    protected override void Enabled()
    {
        // Only its own: passengers need theirs when they have left.
        m_Colliders = [.. this.FindAllOwn<Collider2D>().Where(static collider => collider.IsEnabled)];
        foreach (Collider2D collider in m_Colliders)
            collider.IsEnabled = false;
        foreach (DetachOnPluck seat in Plucks)
        {
            seat.OnGrab += OnGrab;
            seat.OnRelease += OnRelease;
            seat.Socket?.OnWillDetach += OnRiderWillLeave;
        }
    }

    protected override void Disabled()
    {
        ActiveGrabbable?.Release(ActiveGrabbable.Touch);
        ActiveGrabbable = null;
        RemovePanTargets();
        foreach (DetachOnPluck seat in Plucks)
        {
            seat.OnGrab -= OnGrab;
            seat.OnRelease -= OnRelease;
            seat.Socket?.OnWillDetach -= OnRiderWillLeave;
        }
        foreach (Collider2D collider in m_Colliders)
            collider.OrNull()?.IsEnabled = true;
    }

    [ListensTo(nameof(Grabbable))]
    void OnGrab(Grabbable grabbable, Touch touch)
    {
        if (EdibleUtil.IsEdible(grabbable.FindAbove<ISocketable>()))
            return;
        if (ActiveGrabbable is { } other && other != grabbable)
            other.Release(other.Touch);
        ActiveGrabbable = grabbable;
        m_GrabOffset = grabbable.TouchPosition - (Mover?.Position ?? default);
        if (grabbable == Grabbable)
            AddPanTargets();
    }

    [ListensTo(nameof(Grabbable))]
    void OnRelease(Grabbable grabbable, Touch touch) => Forget(grabbable);

    void TakeOut(Grabbable grabbable)
    {
        if (grabbable.FindAbove<ISocketable>() is not { } rider)
            return;
        foreach (DetachOnPluck seat in Plucks)
        {
            if (seat.Socket is not { } socket || !socket.Contains(rider))
                continue;
            seat.Detach(socket, rider);
            // The finger may be far ahead by now: whoever flew after it would be flung away if it let go just then.
            MoveableUtil.GetMoveable(rider)?.Position += grabbable.TouchPosition - grabbable.Position - grabbable.GrabOffset;
            return;
        }
    }

    void OnRiderWillLeave(Socket socket, ISocketable piece)
    {
        Grabbable? rider = GrabbableUtil.GetGrabbable(piece);
        // Whoever is lifted out to be put in again elsewhere would find that the vehicle has rolled away.
        if (IsGrabbed && rider == ActiveGrabbable)
            Mover?.Velocity = Vector2.Zero;
        Forget(rider);
    }

    void Forget(Grabbable? grabbable)
    {
        if (grabbable == ActiveGrabbable)
            ActiveGrabbable = null;
        if (Grabbable is not { IsGrabbed: true })
            RemovePanTargets();
    }
}
