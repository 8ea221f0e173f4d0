using System.Collections.Immutable;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Flooring;

/// <summary>Something to stand on.</summary>
public interface IFloor
{
    /// <summary>The floor at that x, if it reaches so far.</summary>
    FloorPoint GetFloorAt(float x);

    /// <summary>Where the way from one point to another goes through the floor, if it does.</summary>
    FloorPoint GetFloorBetween(Vector2 from, Vector2 to);
}

/// <summary>A point on a floor, in the scene. Without a floor it means that there was none.</summary>
public readonly record struct FloorPoint(IFloor? Floor, Vector2 Position, Vector2 Normal);

/// <summary>
/// A straight floor from the leftmost to the rightmost of the bodies on its child objects, wherever they are at the moment.
/// What stands on it lives in its socket.
/// </summary>
public class FloorSegment : SocketCompanion, IFloor, ISocket
{
    ImmutableArray<Moveable> m_Points;

    /// <summary>
    /// The bodies through which the floor goes, in the order of their objects, as they were at the first look. What stands on the floor is
    /// none of them.
    /// </summary>
    protected ImmutableArray<Moveable> Points
    {
        get
        {
            if (m_Points.IsDefault)
                m_Points = [.. Transform.Children.Where(static child => child.Find<Socketable>() is null).Select(static child => child.Find<Moveable>()).OfType<Moveable>()];
            return m_Points;
        }
    }

    public Moveable? LeftPoint => FindOutermost(-1);
    public Moveable? RightPoint => FindOutermost(1);

    /// <summary>
    /// Returns the floor of a socket. The first one on its object decides: where that belongs to another socket, this one has no floor.
    /// </summary>
    public static FloorSegment? FindInstance(Socket? socket) => socket.OrNull()?.FindOwn<FloorSegment>() is { } first && first.Socket == socket ? first : null;

    public virtual FloorPoint GetFloorAt(float x) => GetPointAt(LeftPoint, RightPoint, x);

    public virtual FloorPoint GetFloorBetween(Vector2 from, Vector2 to) => GetPointBetween(LeftPoint, RightPoint, from, to);

    public static float Cross(Vector2 u, Vector2 v) => u.X * v.Y - u.Y * v.X;

    /// <summary>Whether a number is from 0 to 1, but for a rounding error: the place that it stands for then lies on a way, between its start and its end.</summary>
    public static bool IsValidScalar(float t) => MathF.Round(t, 4) is >= 0 and <= 1;

    /// <summary>The point of the floor at that x, on the line from one of its points to the next one to the right.</summary>
    protected FloorPoint GetPointAt(Moveable? left, Moveable? right, float x)
    {
        if (!left.Exists() || !right.Exists())
            return default;
        Vector2 start = left.Position, way = right.Position - start;
        float t = (x - start.X) / way.X;
        return IsValidScalar(t) ? new(this, start + t * way, NormalOf(way)) : default;
    }

    protected FloorPoint GetPointBetween(Moveable? left, Moveable? right, Vector2 from, Vector2 to)
    {
        if (!left.Exists() || !right.Exists())
            return default;
        Vector2 start = left.Position, way = right.Position - start, step = to - from;
        float denominator = Cross(step, way);
        if (denominator == 0)
            return default;
        float alongStep = Cross(start - from, way) / denominator, alongFloor = Cross(start - from, step) / denominator;
        return IsValidScalar(alongStep) && IsValidScalar(alongFloor)
            ? new(this, start + Math.Clamp(alongFloor, 0, 1) * way, NormalOf(way))
            : default;
    }

    static Vector2 NormalOf(Vector2 way)
    {
        Vector2 direction = Vector2.Normalize(way);
        return new(-direction.Y, direction.X);
    }

    Moveable? FindOutermost(int side)
    {
        Moveable? outermost = null;
        foreach (Moveable point in Points)
        {
            if (point.Exists() && (outermost is null || (point.Position.X - outermost.Position.X) * side > 0))
                outermost = point;
        }
        return outermost;
    }
}
