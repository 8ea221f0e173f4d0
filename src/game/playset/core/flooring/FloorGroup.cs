namespace DezoPlayset.Flooring;

/// <summary>Several floors, one over the other: whatever falls lands on the first that it meets.</summary>
public sealed partial class FloorGroup : Component, IFloor
{
    /// <summary>The floors, beginning with the ground: nothing may lie below it.</summary>
    [SceneData] public FloorSegment?[] Floors { get; set; } = [];

    public FloorPoint GetFloorAt(float x)
    {
        foreach (FloorSegment? floor in Floors)
        {
            if (floor.OrNull()?.GetFloorAt(x) is { Floor: not null } found)
                return found;
        }
        return default;
    }

    public FloorPoint GetFloorBetween(Vector2 from, Vector2 to)
    {
        FloorPoint first = default;
        foreach (FloorSegment? floor in Floors)
            first = FirstOf(first, floor.OrNull()?.GetFloorBetween(from, to) ?? default, from);
        return first;
    }

    /// <summary>Returns the one of two points that is nearer to where a way begins, so that the way meets it first.</summary>
    internal static FloorPoint FirstOf(in FloorPoint one, in FloorPoint other, Vector2 from)
    {
        if (other.Floor is null)
            return one;
        return one.Floor is null || Vector2.DistanceSquared(from, other.Position) < Vector2.DistanceSquared(from, one.Position) ? other : one;
    }
}
