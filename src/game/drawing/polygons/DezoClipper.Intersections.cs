/*
 * Finds crossings by writing each line as a start plus a multiple of its direction and solving for
 * the multiples with cross products; a hit needs both in range. IntersectSegments carries the
 * other segment methods: the Path64 overload runs it over each edge and keeps the nearest hit, the
 * Paths64 overload does the same over polygons, and the bool overloads unpack that result.
 * IntersectRay stands apart and serves Bridge, which joins holes to their outline.
 */
using Clipper2Lib;

namespace DezoPolygon;

// Where lines meet. Products are 128 bits wide, so far-away points can't overflow into a wrong answer.
partial class DezoClipper
{
    /// <summary>Whether a ray meets an edge, and where. Parallel ones never meet, not even on top of each other.</summary>
    public static bool IntersectRay(Point64 p, Point64 dir, Point64 edge0, Point64 edge1, out Point64 intersection)
    {
        intersection = default;
        Point64 e = Subtract(edge1, edge0), w = Subtract(p, edge0);
        Int128 a = Cross(dir, e);
        if (a == 0)
            return false;
        // t counts whole steps of dir, since the division drops the remainder. From (0, 0) along
        // (1, 0) to the edge (10, -5) to (10, 5), a is 10 and Cross(e, w) is 100, so t is 10;
        // Cross(dir, w) is 5, and 5 of 10 lies on the edge, so the hit is (10, 0).
        Int128 t = Cross(e, w) / a;
        if (t < 0 || !IsFraction(Cross(dir, w), a))
            return false;
        intersection = new Point64((long)(p.X + t * dir.X), (long)(p.Y + t * dir.Y));
        return true;
    }

    public static bool IntersectSegments(Point64 a0, Point64 a1, Point64 b0, Point64 b1, out Point64 intersection)
    {
        intersection = default;
        Point64 da = Subtract(a1, a0), db = Subtract(b1, b0), w = Subtract(a0, b0);
        Int128 denominator = Cross(da, db), along = Cross(db, w);
        // Zero means parallel, or a segment without length, and has to be ruled out before the
        // division below. Both fractions include 0 and 1, so touching at an end point counts as a
        // hit.
        if (denominator == 0 || !IsFraction(along, denominator) || !IsFraction(Cross(da, w), denominator))
            return false;
        double t = (double)along / (double)denominator;
        intersection = new Point64((long)(a0.X + t * da.X), (long)(a0.Y + t * da.Y));
        return true;
    }

    /// <summary>Returns where the segment meets the polygon's border nearest to <paramref name="a0"/>, or null when it doesn't.</summary>
    public static PolygonLineIntersection? IntersectSegment(Point64 a0, Point64 a1, Path64 polygon)
    {
        PolygonLineIntersection? nearest = null;
        for (int i = 0; i < polygon.Count; i++)
        {
            int next = (i + 1) % polygon.Count;
            if (!IntersectSegments(a0, a1, polygon[i], polygon[next], out Point64 at))
                continue;
            // At equal distance the edge with the lower index stays.
            if (nearest is not null && SquaredDistance(a0, at) >= SquaredDistance(a0, nearest.Intersection))
                continue;
            nearest = new() { Polygon = polygon, SegmentP0 = a0, SegmentP1 = a1, Intersection = at, PolygonIndex0 = i, PolygonIndex1 = next };
        }
        return nearest;
    }

    public static PolygonLineIntersection? IntersectSegment(Point64 a0, Point64 a1, Paths64 polygons)
    {
        PolygonLineIntersection? nearest = null;
        foreach (Path64 polygon in polygons)
        {
            PolygonLineIntersection? hit = IntersectSegment(a0, a1, polygon);
            if (hit is not null && (nearest is null || SquaredDistance(a0, hit.Intersection) < SquaredDistance(a0, nearest.Intersection)))
                nearest = hit;
        }
        return nearest;
    }

    public static bool IntersectSegment(Point64 a0, Point64 a1, Path64 polygon, out Point64 intersection)
    {
        PolygonLineIntersection? hit = IntersectSegment(a0, a1, polygon);
        // A miss gives (0, 0), which can also be a real hit, so only the return value tells them
        // apart.
        intersection = hit?.Intersection ?? default;
        return hit is not null;
    }

    public static bool IntersectSegment(Point64 a0, Point64 a1, Paths64 polygons, out Point64 intersection, out Path64? intersectedPolygon)
    {
        PolygonLineIntersection? hit = IntersectSegment(a0, a1, polygons);
        intersection = hit?.Intersection ?? default;
        intersectedPolygon = hit?.Polygon;
        return hit is not null;
    }

    internal static Int128 Cross(Point64 u, Point64 v) => Math.BigMul(u.X, v.Y) - Math.BigMul(u.Y, v.X);

    /// <summary>Whether part / whole lies from 0 to 1, asked without dividing.</summary>
    static bool IsFraction(Int128 part, Int128 whole) => whole > 0 ? part >= 0 && part <= whole : part <= 0 && part >= whole;

    /// <summary>
    /// Squares rank distances just as the roots would, and stay whole numbers.
    /// </summary>
    static Int128 SquaredDistance(Point64 a, Point64 b)
    {
        Point64 d = Subtract(b, a);
        return Math.BigMul(d.X, d.X) + Math.BigMul(d.Y, d.Y);
    }
}
