using DezoUtils;

namespace DezoPlayset.Utils;

/// <summary>Finds the place on a curve that is nearest to a point.</summary>
public static class CubicBezierCurveUtil
{
    public static float GetClosestParam(Vector3 pos, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float paramThreshold = 0.000001f) =>
        GetClosestParamRec(pos, p0, p1, p2, p3, 0, 1, paramThreshold);

    /// <summary>
    /// Finds the nearest place by going on in the nearer half each time; where a curve comes back near itself, that can miss the nearest
    /// place of all.
    /// </summary>
    public static float GetClosestParamRec(Vector3 pos, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float begin, float end, float threshold)
    {
        float mid = (begin + end) / 2;
        // Finer than numbers are, the halves would never end.
        while (end - begin >= threshold && begin < mid && mid < end)
        {
            Vector3 a = MathUtil.Bezier(p0, p1, p2, p3, (begin + mid) / 2), b = MathUtil.Bezier(p0, p1, p2, p3, (mid + end) / 2);
            if (Vector3.DistanceSquared(a, pos) < Vector3.DistanceSquared(b, pos))
                end = mid;
            else
                begin = mid;
            mid = (begin + end) / 2;
        }
        return mid;
    }
}

/// <summary>A smooth way through points. Its parameter runs from 0 to the number of its segments.</summary>
public sealed class CubicBezierPath
{
    public enum Type { Open = 0, Closed = 1 }

    readonly List<Vector3> m_ControlVerts = [];
    Type m_Type;
    int m_NumCurveSegments;

    public CubicBezierPath(IReadOnlyList<Vector3> points, Type type) => InterpolatePoints(points, type);

    public Type GetPathType() => m_Type;
    public bool IsClosed() => m_Type == Type.Closed;
    public bool IsValid() => m_NumCurveSegments > 0;
    public int GetNumCurveSegments() => m_NumCurveSegments;
    public float GetMaxParam() => m_NumCurveSegments;
    public int GetNumControlVerts() => m_ControlVerts.Count;

    /// <summary>Returns the control points: four for each segment, of which the last is also the first of the next.</summary>
    public Vector3[] GetControlVerts() => [.. m_ControlVerts];

    public void Clear()
    {
        m_ControlVerts.Clear();
        (m_Type, m_NumCurveSegments) = (Type.Open, 0);
    }

    public void SetControlVerts(IReadOnlyList<Vector3>? verts, Type type)
    {
        if (verts is null)
            return;
        Vector3[] taken = [.. verts];
        Clear();
        m_ControlVerts.AddRange(taken);
        (m_Type, m_NumCurveSegments) = (type, Math.Max(0, (taken.Length - 1) / 3));
    }

    /// <summary>
    /// Leads the path smoothly through the points. An open path needs two of them, a closed one a single one; with fewer it is empty.
    /// </summary>
    public void InterpolatePoints(IReadOnlyList<Vector3> points, Type type)
    {
        Clear();
        int count = points.Count, segments = type == Type.Open ? count - 1 : count;
        if (type is not (Type.Open or Type.Closed) || segments < 1)
            return;
        Vector3[] verts = new Vector3[3 * segments + 1];
        for (int i = 0; i <= segments; i++)
            verts[3 * i] = points[i % count];
        int last = verts.Length - 1;
        for (int i = 0; i <= segments; i++)
        {
            if (type == Type.Open && (i == 0 || i == segments))
                continue;
            Vector3 handle = CalculateHandle(points[(i + count - 1) % count], points[i % count], points[(i + 1) % count]);
            if (i > 0)
                verts[3 * i - 1] = points[i % count] - handle;
            if (i < segments)
                verts[3 * i + 1] = points[i % count] + handle;
        }
        if (type == Type.Open)
            (verts[1], verts[last - 1]) = (Vector3.Lerp(points[0], points[1], 0.25f), Vector3.Lerp(points[^1], points[^2], 0.25f));
        SetControlVerts(verts, type);
    }

    public Vector3 GetPoint(float t) => At(t, MathUtil.Bezier);
    public Vector3 GetTangent(float t) => At(t, MathUtil.BezierTangent);

    // With a parameter that runs from 0 to 1 for the whole path.
    public Vector3 GetPointNorm(float u) => GetPoint(u * m_NumCurveSegments);
    public Vector3 GetTangentNorm(float u) => GetTangent(u * m_NumCurveSegments);

    /// <summary>The length of the path, as if all segments were straight.</summary>
    public float ComputeApproxLength()
    {
        float length = 0;
        for (int i = 0; i < m_NumCurveSegments; i++)
            length += Vector3.Distance(m_ControlVerts[3 * i], m_ControlVerts[3 * i + 3]);
        return length;
    }

    /// <summary>How far the parameter goes for each unit of the path's length; 0 for a path without length.</summary>
    public float ComputeApproxParamPerUnitLength() => ComputeApproxLength() is > 0 and float length ? m_NumCurveSegments / length : 0;
    public float ComputeApproxNormParamPerUnitLength() => ComputeApproxLength() is > 0 and float length ? 1 / length : 0;

    public float ComputeClosestParam(Vector3 pos, float paramThreshold = 0.000001f)
    {
        float closest = 0, least = float.PositiveInfinity;
        for (int i = 0; i < m_NumCurveSegments; i++)
        {
            int at = 3 * i;
            float t = CubicBezierCurveUtil.GetClosestParam(pos, m_ControlVerts[at], m_ControlVerts[at + 1], m_ControlVerts[at + 2], m_ControlVerts[at + 3], paramThreshold);
            float distance = Vector3.DistanceSquared(pos, At(i, t, MathUtil.Bezier));
            if (distance < least)
                (closest, least) = (i + t, distance);
        }
        return closest;
    }

    public float ComputeClosestNormParam(Vector3 pos, float paramThreshold = 0.000001f) =>
        IsValid() ? ComputeClosestParam(pos, paramThreshold * m_NumCurveSegments) / m_NumCurveSegments : 0;

    static Vector3 CalculateHandle(Vector3 before, Vector3 point, Vector3 after)
    {
        Vector3 a = before - point, b = after - point;
        float backward = a.Length(), forward = b.Length();
        if (backward == 0 || forward == 0)
            return Vector3.Zero;
        Vector3 along = b / forward - a / backward;
        // Where the way turns right back, it has no direction.
        return along == Vector3.Zero ? along : Vector3.Normalize(along) * (backward + forward) / 8;
    }

    Vector3 At(float t, Func<Vector3, Vector3, Vector3, Vector3, float, Vector3> curve)
    {
        if (!IsValid())
            return Vector3.Zero;
        t = IsClosed() ? Angles.Repeat(t, m_NumCurveSegments) : Math.Clamp(t, 0, m_NumCurveSegments);
        int segment = Math.Min((int)t, m_NumCurveSegments - 1);
        return At(segment, t - segment, curve);
    }

    Vector3 At(int segment, float t, Func<Vector3, Vector3, Vector3, Vector3, float, Vector3> curve) =>
        curve(m_ControlVerts[3 * segment], m_ControlVerts[3 * segment + 1], m_ControlVerts[3 * segment + 2], m_ControlVerts[3 * segment + 3], t);
}
