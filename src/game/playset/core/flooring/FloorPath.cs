using System.Collections.Immutable;
using DezoPlayset.Core;

namespace DezoPlayset.Flooring;

/// <summary>A floor that goes up and down: straight from each point to the next. Their objects stand in order, from left to right.</summary>
public sealed partial class FloorPath : FloorSegment
{
    /// <summary>
    /// How far below the floor things that come down still land on it, in scene units. A floor that moves needs some thickness, since in
    /// one step it can pass what is right above it; and so does the last one, below which things would fall for ever.
    /// </summary>
    [SceneData] public float Thickness { get; set; }

    /// <summary>Whether it is too narrow for shadows, such as a plank or the hay on a cart: beside it, they would hang in the air.</summary>
    [SceneData] public bool IsNarrow { get; set; }

    public override FloorPoint GetFloorAt(float x)
    {
        ImmutableArray<Moveable> points = Points;
        for (int i = 1; i < points.Length; i++)
        {
            if (GetPointAt(points[i - 1], points[i], x) is { Floor: not null } found)
                return found;
        }
        return default;
    }

    /// <summary>Where the way from one point to another goes through the floor. If it does so more than once, the first place counts.</summary>
    public override FloorPoint GetFloorBetween(Vector2 from, Vector2 to)
    {
        ImmutableArray<Moveable> points = Points;
        if (from.Y > to.Y)
            from.Y += Thickness;
        FloorPoint first = default;
        for (int i = 1; i < points.Length; i++)
            first = FloorGroup.FirstOf(first, GetPointBetween(points[i - 1], points[i], from, to), from);
        return first;
    }
}
