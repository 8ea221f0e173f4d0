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

    /// <summary>Lands, if the last step has brought the feet onto the floor from above.</summary>
    public void ApplyFloor(IFloor? floor)
    {
        if (floor.OrNull() is null || Moveable is not { } moveable || FootAnchor is not { } foot)
            return;
        FloorPoint point = floor!.GetFloorBetween(foot.Position - moveable.Velocity, foot.Position);
        if (Vector2.Dot(moveable.Velocity, point.Normal) <= 0)
            ApplyFloorPoint(point);
    }

    public void ApplyFloorPoint(in FloorPoint point)
    {
        if (point.Floor.OrNull() is null || Moveable is not { } moveable || FootAnchor is not { } foot)
            return;
        OnWillApplyFloor?.Invoke(this, point);
        StandOn(point, moveable, foot);
        CurrentFloor = point.Floor;
        OnDidApplyFloor?.Invoke(this, point);
    }

    /// <summary>Stands on the floor right above or below, wherever that is.</summary>
    public void SnapToFloor(IFloor? floor)
    {
        if (floor.OrNull() is not null && Moveable is { } moveable)
            ApplyFloorPoint(floor!.GetFloorAt(moveable.Position.X));
    }

    public void ClearFloor() => CurrentFloor = null;

    [ListensTo(nameof(Moveable))]
    void OnDidMove(Moveable moveable, Vector2 delta)
    {
        if (m_IsAligning || CurrentFloor is not { } floor || FootAnchor is not { } foot)
            return;
        FloorPoint point = floor.GetFloorAt(foot.Position.X);
        if (point.Floor is null || MathF.Round(foot.Position.Y - point.Position.Y, 4) > 0)
        {
            CurrentFloor = null;
            OnDidLeaveFloor?.Invoke(this, point);
            return;
        }
        StandOn(point, moveable, foot);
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
