namespace Stagehand;

/// <summary>
/// The shortest way between the hulls of two sets of points. It looks for the point nearest to the origin among all
/// differences of their points, by walking there over corners, edges and faces (Gilbert, Johnson and Keerthi, 1988).
/// </summary>
static class HullDistance
{
    const int MaxRounds = 32;
    const float Tolerance = 1e-6f;

    /// <summary>A body of four corners that is lower than this, in scene units, has no inside.</summary>
    const float Flat = 1e-5f;

    /// <summary>The shortest way from a point of the second hull to one of the first; zero when they overlap.</summary>
    public static Vector3 Between(ReadOnlySpan<Vector3> first, ReadOnlySpan<Vector3> second)
    {
        Span<Vector3> simplex = stackalloc Vector3[4];
        simplex[0] = first[0] - second[0];
        int count = 1;
        Vector3 way = simplex[0];
        for (int i = 0; i < MaxRounds; i++)
        {
            float length = way.LengthSquared();
            if (length < Tolerance * Tolerance)
                return Vector3.Zero;
            Vector3 next = Farthest(first, -way) - Farthest(second, way);
            if (length - Vector3.Dot(way, next) <= Tolerance * length || simplex[..count].Contains(next))
                return way;
            simplex[count++] = next;
            way = Nearest(simplex, ref count);
            if (count == 4)
                return Vector3.Zero;
        }
        return way;
    }

    static Vector3 Farthest(ReadOnlySpan<Vector3> points, Vector3 direction)
    {
        Vector3 farthest = points[0];
        float most = Vector3.Dot(farthest, direction);
        for (int i = 1; i < points.Length; i++)
        {
            float along = Vector3.Dot(points[i], direction);
            if (along > most)
                (farthest, most) = (points[i], along);
        }
        return farthest;
    }

    /// <summary>The simplex' point nearest to the origin. Corners that play no part in it are left out afterwards.</summary>
    static Vector3 Nearest(Span<Vector3> simplex, ref int count) => count switch
    {
        2 => OnEdge(simplex, ref count),
        3 => OnFace(simplex, ref count),
        _ => InBody(simplex, ref count),
    };

    static Vector3 OnEdge(Span<Vector3> s, ref int count)
    {
        Vector3 along = s[1] - s[0];
        float t = -Vector3.Dot(s[0], along), length = along.LengthSquared();
        if (t > 0 && t < length)
            return s[0] + along * (t / length);
        if (t > 0)
            s[0] = s[1];
        count = 1;
        return s[0];
    }

    static Vector3 OnFace(Span<Vector3> s, ref int count)
    {
        Vector3 a = s[0], b = s[1], c = s[2], normal = Vector3.Cross(b - a, c - a);
        float size = normal.LengthSquared();
        // The origin lies above the face when it is on the inner side of all three edges.
        if (size > 0 && IsInside(a, b) && IsInside(b, c) && IsInside(c, a))
            return normal * (Vector3.Dot(a, normal) / size);
        Vector3 nearest = default;
        float least = float.PositiveInfinity;
        Span<Vector3> edge = stackalloc Vector3[2], best = stackalloc Vector3[2];
        foreach ((Vector3 from, Vector3 to) in (ReadOnlySpan<(Vector3, Vector3)>)[(a, b), (b, c), (c, a)])
        {
            (edge[0], edge[1]) = (from, to);
            int corners = 2;
            Keep(OnEdge(edge, ref corners), edge[..corners], ref nearest, ref least, best, ref count);
        }
        best[..count].CopyTo(s);
        return nearest;

        bool IsInside(Vector3 from, Vector3 to) => Vector3.Dot(Vector3.Cross(to - from, -from), normal) >= 0;
    }

    static Vector3 InBody(Span<Vector3> s, ref int count)
    {
        Vector3 a = s[0], b = s[1], c = s[2], d = s[3], nearest = default;
        float least = float.PositiveInfinity;
        Span<Vector3> face = stackalloc Vector3[3], best = stackalloc Vector3[3];
        foreach ((Vector3 x, Vector3 y, Vector3 z, Vector3 opposite) in (ReadOnlySpan<(Vector3, Vector3, Vector3, Vector3)>)[(a, b, c, d), (a, c, d, b), (a, d, b, c), (b, d, c, a)])
        {
            Vector3 normal = Vector3.Cross(y - x, z - x);
            float height = Vector3.Dot(opposite - x, normal);
            // Seen from the side of the fourth corner, the face is at the back.
            if (MathF.Abs(height) > Flat * normal.Length() && Vector3.Dot(-x, normal) * height > 0)
                continue;
            face[0] = x;
            face[1] = y;
            face[2] = z;
            int corners = 3;
            Keep(OnFace(face, ref corners), face[..corners], ref nearest, ref least, best, ref count);
        }
        if (!float.IsFinite(least))
            return Vector3.Zero;
        best[..count].CopyTo(s);
        return nearest;
    }

    static void Keep(Vector3 found, ReadOnlySpan<Vector3> corners, ref Vector3 nearest, ref float least, Span<Vector3> best, ref int count)
    {
        if (found.LengthSquared() >= least)
            return;
        nearest = found;
        least = found.LengthSquared();
        count = corners.Length;
        corners.CopyTo(best);
    }
}
