namespace DezoPlayset.Utils;

/// <summary>Where a point lies, seen from a rectangle.</summary>
[Flags]
public enum OutCode { Inside = 0, Left = 1, Right = 2, Bottom = 4, Top = 8 }

// Boxes as rectangles: only x and y count.
partial class UtilityExtensions
{
    public static bool Intersects2D(this in Bounds box, in Bounds other) =>
        box.Overlaps(other with { Center = other.Center with { Z = box.Center.Z } });

    /// <summary>Whether the box contains the point, whatever its depth. The border belongs to the box.</summary>
    public static bool Contains2D(this in Bounds box, Vector2 point) => box.Contains(new(point, box.Center.Z));
    public static bool Contains2D(this in Bounds box, Vector3 point) => box.Contains2D(point.AsVector2());
    public static bool Contains2D(this in Bounds box, in Bounds other) => box.Contains2D(other.Min) && box.Contains2D(other.Max);

    public static Bounds FlattenBounds(this in Bounds box, float z) => new(box.Center with { Z = z }, box.Extents with { Z = 0 });

    public static OutCode ComputeOutCode(Vector2 point, in Bounds box)
    {
        OutCode side = point.X < box.Min.X ? OutCode.Left : point.X > box.Max.X ? OutCode.Right : OutCode.Inside;
        return side | (point.Y < box.Min.Y ? OutCode.Bottom : point.Y > box.Max.Y ? OutCode.Top : OutCode.Inside);
    }

    public static bool HasFlag(OutCode flags, OutCode flag) => (flags & flag) != 0;

    /// <summary>Where the line through both points meets that edge of the box; of two edges, the upper or lower one counts.</summary>
    public static Vector2 CalculateIntersection(in Bounds box, OutCode clipTo, Vector2 p0, Vector2 p1)
    {
        Vector2 way = p1 - p0;
        if (HasFlag(clipTo, OutCode.Top | OutCode.Bottom))
        {
            float y = HasFlag(clipTo, OutCode.Top) ? box.Max.Y : box.Min.Y;
            return new(p0.X + way.X * (y - p0.Y) / way.Y, y);
        }
        if (HasFlag(clipTo, OutCode.Left | OutCode.Right))
        {
            float x = HasFlag(clipTo, OutCode.Right) ? box.Max.X : box.Min.X;
            return new(x, p0.Y + way.Y * (x - p0.X) / way.X);
        }
        throw new ArgumentOutOfRangeException($"clipTo = {clipTo}");
    }

    /// <summary>Shortens the line to what lies in the box. False, and the line is of no use, when nothing does.</summary>
    public static bool ClipSegment(in Bounds box, ref Vector2 p0, ref Vector2 p1)
    {
        OutCode c0 = ComputeOutCode(p0, box), c1 = ComputeOutCode(p1, box);
        // Each end is cut at one edge of either direction at most; more cuts only follow from rounding.
        for (int cuts = 0; cuts <= 4; cuts++)
        {
            if ((c0 | c1) == OutCode.Inside)
                return true;
            if ((c0 & c1) != 0)
                return false;
            if (c0 != OutCode.Inside)
                c0 = ComputeOutCode(p0 = CalculateIntersection(box, c0, p0, p1), box);
            else
                c1 = ComputeOutCode(p1 = CalculateIntersection(box, c1, p0, p1), box);
        }
        return true;
    }

    /// <summary>
    /// Shortens the line to what lies in the box; its ends keep their depth. False, and they stay as they are, when nothing does.
    /// </summary>
    public static bool ClipLine2D(in Bounds box, ref Vector3 p0, ref Vector3 p1)
    {
        Vector2 from = p0.AsVector2(), to = p1.AsVector2();
        if (!ClipSegment(box, ref from, ref to))
            return false;
        (p0, p1) = (new(from, p0.Z), new(to, p1.Z));
        return true;
    }
}
