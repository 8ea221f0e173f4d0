/*
 * Keeps a box as centre and half size, so containment and overlap only compare distances from the
 * centre on each axis. Boxes made from corners or points go through FromMinMax. Edges belong to
 * the box, so boxes that merely touch overlap.
 */
namespace Stagehand;

/// <summary>An axis-aligned box by its centre and its half size.</summary>
public readonly record struct Bounds(Vector3 Center, Vector3 Extents)
{
    public Vector3 Min => Center - Extents;
    public Vector3 Max => Center + Extents;
    public Vector3 Size => Extents * 2;

    public static Bounds FromMinMax(Vector3 min, Vector3 max) => new((min + max) * 0.5f, (max - min) * 0.5f);

    public static Bounds Around(ReadOnlySpan<Vector3> points)
    {
        // No points give a box without size at the origin, and Including would stretch another box
        // to reach it.
        if (points.IsEmpty)
            return default;
        Vector3 min = points[0], max = points[0];
        foreach (Vector3 point in points)
        {
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }
        return FromMinMax(min, max);
    }

    public Bounds Including(in Bounds other) => FromMinMax(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public bool Contains(Vector3 point)
    {
        Vector3 off = Vector3.Abs(point - Center);
        return off.X <= Extents.X && off.Y <= Extents.Y && off.Z <= Extents.Z;
    }

    public bool Overlaps(in Bounds other)
    {
        Vector3 off = Vector3.Abs(other.Center - Center), reach = Extents + other.Extents;
        return off.X <= reach.X && off.Y <= reach.Y && off.Z <= reach.Z;
    }

    /// <summary>The box around this one once every corner has gone through the matrix.</summary>
    public Bounds Transformed(in Matrix4x4 matrix)
    {
        // The rows are where the axes go; their absolute values add up to the farthest corner. A
        // quarter turn about z makes extents (2, 1, 0) into (1, 2, 0).
        Vector3 x = new(matrix.M11, matrix.M12, matrix.M13), y = new(matrix.M21, matrix.M22, matrix.M23), z = new(matrix.M31, matrix.M32, matrix.M33);
        return new(Vector3.Transform(Center, matrix), Vector3.Abs(x) * Extents.X + Vector3.Abs(y) * Extents.Y + Vector3.Abs(z) * Extents.Z);
    }
}
