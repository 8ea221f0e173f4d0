using DezoPlayset.Core;

namespace DezoPlayset.Flooring;

/// <summary>
/// Stands on floors by its feet. Once it stands, every move of its body keeps the feet on the floor, until they are lifted off
/// it or carried past its end.
/// </summary>
public sealed partial class Floorable : Component
{
    Cached<FootAnchor> m_FootAnchor;
    bool m_IsAligning;
    bool m_IsLanding;

    public event Action<Floorable, FloorPoint>? OnWillApplyFloor;
    public event Action<Floorable, FloorPoint>? OnDidApplyFloor;
    public event Action<Floorable, FloorPoint>? OnDidLeaveFloor;

    public IFloor? CurrentFloor
    {
        get => field.OrNull();
        private set;
    }

    [Find] public partial Alignable? Alignable { get; set; }

    public Moveable? Moveable => Alignable?.Moveable;
    public FootAnchor? FootAnchor => m_FootAnchor.Get(this, static floorable => floorable.Alignable?.GetAnchor<FootAnchor>());

    /// <summary>Whether the feet follow the floor where that falls away below them. Only its end or <see cref="ClearFloor"/> takes them off then.</summary>
    public bool KeepsToFloor { get; set; }

    /// <summary>Lands, if the last step has brought the feet onto the floor from above.</summary>
    public void ApplyFloor(IFloor? floor)
    {
        if (floor.OrNull() is null || Moveable is not { } moveable || FootAnchor is not { } foot)
            return;
        FloorPoint point = floor!.GetFloorBetween(foot.Position - moveable.Velocity, foot.Position);
        if (Vector2.Dot(moveable.Velocity, point.Normal) <= 0)
            ApplyFloorPoint(point);
    }

    /// <summary>Puts the feet on a point of a floor. Only coming from the air or from another floor is a landing.</summary>
    public void ApplyFloorPoint(in FloorPoint point)
    {
        if (point.Floor.OrNull() is null || Moveable is not { } moveable || FootAnchor is not { } foot)
            return;
        if (CurrentFloor == point.Floor)
        {
            StandOn(point, moveable, foot);
            return;
        }
        ClearFloor();
        OnWillApplyFloor?.Invoke(this, point);
        StandOn(point, moveable, foot);
        CurrentFloor = point.Floor;
        m_IsLanding = true;
        try
        {
            OnDidApplyFloor?.Invoke(this, point);
        }
        finally
        {
            m_IsLanding = false;
        }
        if (CurrentFloor is null)
            OnDidLeaveFloor?.Invoke(this, point);
    }

    /// <summary>Stands on the floor right above or below, wherever that is.</summary>
    public void SnapToFloor(IFloor? floor)
    {
        if (floor.OrNull() is not null && Moveable is { } moveable)
            ApplyFloorPoint(floor!.GetFloorAt(moveable.Position.X));
    }

    /// <summary>Leaves the floor, wherever the feet are.</summary>
    public void ClearFloor()
    {
        if (CurrentFloor is { } floor)
            Leave(floor.GetFloorAt(FootAnchor?.Position.X ?? 0));
    }

    [ListensTo(nameof(Moveable))]
    void OnDidMove(Moveable moveable, Vector2 delta)
    {
        if (m_IsAligning || CurrentFloor is not { } floor || FootAnchor is not { } foot)
            return;
        FloorPoint point = floor.GetFloorAt(foot.Position.X);
        if (point.Floor is null || !KeepsToFloor && MathF.Round(foot.Position.Y - point.Position.Y, 4) > 0)
            Leave(point);
        else
            StandOn(point, moveable, foot);
    }

    void Leave(in FloorPoint point)
    {
        CurrentFloor = null;
        // While a landing is still being told, leaving is told after it.
        if (!m_IsLanding)
            OnDidLeaveFloor?.Invoke(this, point);
    }

    void StandOn(in FloorPoint point, Moveable moveable, FootAnchor foot)
    {
        m_IsAligning = true;
        try
        {
            Alignable!.AlignAnchorWithPoint(foot, point.Position);
        }
        finally
        {
            m_IsAligning = false;
        }
        moveable.Velocity -= Vector2.Dot(moveable.Velocity, point.Normal) * point.Normal;
    }
}

public static class FloorableUtil
{
    public static Floorable? GetFloorable(object? item) => (item.OrNull() as IFloorable)?.Floorable.OrNull();
    public static FloorSegment? GetFloorSegment(object? item) => GetFloorable(item)?.CurrentFloor as FloorSegment;
    public static bool IsFloored(object? item) => GetFloorable(item)?.CurrentFloor is not null;
}
