using Clipper2Lib;

namespace DezoPolygon;

/// <summary>
/// Polygons in fixed point: made from meshes, united, cut, widened, measured and hit by lines. Whole numbers keep every
/// answer exact and the same on each device. Polygons close by themselves; areas are positive counter-clockwise, y up.
/// </summary>
public static partial class DezoClipper
{
    /// <summary>Fixed-point units in one scene unit.</summary>
    public const int FixedPointScale = 65536;

    public const float InverseFixedPointScale = 1f / FixedPointScale;

    static Paths64 None => [];

    public static long ToFixedPoint(float value) => (long)Math.Round(value * (double)FixedPointScale, MidpointRounding.ToEven);

    public static float FromFixedPoint(long value) => value * InverseFixedPointScale;

    public static Point64 ToIntPoint(Vector3 point) => new(ToFixedPoint(point.X), ToFixedPoint(point.Y));

    public static Vector3 ToVector3(Point64 point) => new(FromFixedPoint(point.X), FromFixedPoint(point.Y), 0);

    public static Path64 ToPolygon(ReadOnlySpan<Vector3> vertices)
    {
        Path64 polygon = new(vertices.Length);
        foreach (Vector3 vertex in vertices)
            polygon.Add(ToIntPoint(vertex));
        return polygon;
    }

    /// <summary>Makes a polygon in the space of a transform from vertices in that of the scene.</summary>
    public static Path64 ToPolygon(ReadOnlySpan<Vector3> vertices, Transform relativeTo)
    {
        Matrix4x4 toLocal = relativeTo.SceneToLocal;
        Path64 polygon = new(vertices.Length);
        foreach (Vector3 vertex in vertices)
            polygon.Add(ToIntPoint(Vector3.Transform(vertex, toLocal)));
        return polygon;
    }

    public static Vector3[]? ToVector3(Path64? polygon)
    {
        if (polygon is not { Count: > 0 })
            return null;
        Vector3[]? vertices = null;
        ToVector3(polygon, ref vertices);
        return vertices;
    }

    /// <summary>Fills the caller's array with the points of a polygon; an array of another length is replaced.</summary>
    public static void ToVector3(Path64 polygon, ref Vector3[]? vertices)
    {
        if (vertices?.Length != polygon.Count)
            vertices = new Vector3[polygon.Count];
        for (int i = 0; i < vertices.Length; i++)
            vertices[i] = ToVector3(polygon[i]);
    }

    public static Point64 Add(Point64 a, Point64 b) => new(a.X + b.X, a.Y + b.Y);

    public static Point64 Subtract(Point64 a, Point64 b) => new(a.X - b.X, a.Y - b.Y);

    /// <summary>Every outline of the tree, outer ones and holes alike.</summary>
    public static Paths64 ToPolygonList(PolyTree64 tree) => Clipper.PolyTreeToPaths64(tree);

    /// <summary>Sorts the outlines by which lies in which.</summary>
    public static PolyTree64 ToPolyTree(Paths64 polygons) => Union(polygons, new Path64());

    /// <summary>Whether a point lies in a polygon and in none of its holes. On the border of the polygon it does, on that of a hole it doesn't.</summary>
    public static bool IsInside(Point64 point, Path64 polygon, Paths64? holes = null)
    {
        if (Clipper.PointInPolygon(point, polygon) == PointInPolygonResult.IsOutside)
            return false;
        return holes is null || holes.TrueForAll(hole => Clipper.PointInPolygon(point, hole) == PointInPolygonResult.IsOutside);
    }

    /// <summary>The area in fixed-point units squared, negative for a clockwise polygon.</summary>
    public static double Area(Path64 polygon) => Clipper.Area(polygon);

    /// <summary>The area in scene units squared, negative for a clockwise polygon.</summary>
    public static double WorldArea(Path64 polygon) => Area(polygon) / ((double)FixedPointScale * FixedPointScale);
}
