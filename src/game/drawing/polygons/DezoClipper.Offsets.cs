using Clipper2Lib;

namespace DezoPolygon;

// Bands along lines, and outlines moved outwards or inwards. Distances are in fixed-point units.
partial class DezoClipper
{
    static readonly PerSession<double> s_OffsetArcTolerance = new(static () => 0.05);

    /// <summary>How far a rounded corner may stray from the true arc, as a share of the distance.</summary>
    public static double OffsetArcTolerance
    {
        get => s_OffsetArcTolerance.Value;
        set => s_OffsetArcTolerance.Value = value;
    }

    public static double CalcArcTolerance(long offsetDistance) =>
        OffsetArcTolerance * offsetDistance * (offsetDistance >= 1 ? 1 : -2);

    /// <summary>
    /// Widens a polygon. Unless the types say otherwise, it is taken as an open line: the result is a band of that half width along it,
    /// with round ends.
    /// </summary>
    public static PolyTree64 Offset(Path64 polygon, long offsetDistance, JoinType joinType = JoinType.Round, EndType endType = EndType.Round) =>
        Offset([polygon], offsetDistance, joinType, endType);

    public static PolyTree64 Offset(Paths64 polygons, long offsetDistance, JoinType joinType = JoinType.Round, EndType endType = EndType.Round)
    {
        // Built from the list, since the library gives an empty tree for a distance of 0.
        PolyTree64 tree = new();
        Offset(polygons, offsetDistance, out Paths64 result, joinType, endType);
        Prepare(result, None).Execute(ClipType.Union, FillRule.NonZero, tree);
        return tree;
    }

    public static void Offset(Path64 polygon, long offsetDistance, out Paths64 result, JoinType joinType = JoinType.Round, EndType endType = EndType.Round) =>
        Offset([polygon], offsetDistance, out result, joinType, endType);

    public static void Offset(Paths64 polygons, long offsetDistance, out Paths64 result, JoinType joinType = JoinType.Round, EndType endType = EndType.Round)
    {
        result = [];
        // A line has no inside to shrink towards; the library would draw the band of the positive distance.
        if (endType != EndType.Polygon && offsetDistance <= 0)
            return;
        ClipperOffset offset = new(miterLimit: 2, CalcArcTolerance(offsetDistance));
        offset.AddPaths(polygons, joinType, endType);
        offset.Execute(offsetDistance, result);
    }

    /// <summary>The band of that width along the inside of every border, those of holes too; not the shrunk polygon.</summary>
    public static PolyTree64 Inset(Paths64 polygons, long insetDistance, JoinType joinType = JoinType.Round, EndType endType = EndType.Polygon)
    {
        Offset(polygons, -Math.Abs(insetDistance), out Paths64 inner, joinType, endType);
        return Remove(polygons, inner);
    }
}
