namespace Stagehand;

/// <summary>A flat shape: everything that lies inside an odd number of closed lines, or within a radius of one. A circle is a line without any length, a capsule one there and back.</summary>
sealed class Outline
{
    /// <summary>What every radius is larger by, in scene units, so that a point on the edge belongs to the shape, whatever rounding says.</summary>
    const float Touch = 1e-5f;

    readonly List<(Vector2 From, Vector2 To)> m_Lines = [];
    Vector2 m_Min, m_Max;
    float m_Radius;

    public void Begin(float radius = 0)
    {
        m_Lines.Clear();
        m_Radius = radius + Touch;
        (m_Min, m_Max) = (new(float.PositiveInfinity), new(float.NegativeInfinity));
    }

    /// <summary>Adds a closed line through these corners.</summary>
    public void Add(ReadOnlySpan<Vector2> corners, in Matrix4x4 toScene)
    {
        Vector2 from = corners.IsEmpty ? default : Vector2.Transform(corners[^1], toScene);
        foreach (Vector2 corner in corners)
        {
            Vector2 to = Vector2.Transform(corner, toScene);
            m_Lines.Add((from, to));
            (m_Min, m_Max) = (Vector2.Min(m_Min, to - new Vector2(m_Radius)), Vector2.Max(m_Max, to + new Vector2(m_Radius)));
            from = to;
        }
    }

    public bool Contains(Vector2 point)
    {
        if (point != Vector2.Clamp(point, m_Min, m_Max))
            return false;
        bool isInside = false;
        foreach ((Vector2 from, Vector2 to) in m_Lines)
        {
            if (Distance(point, from, to) <= m_Radius)
                return true;
            // Counts the lines to the right of the point.
            if (from.Y > point.Y != to.Y > point.Y && point.X < from.X + (point.Y - from.Y) / (to.Y - from.Y) * (to.X - from.X))
                isInside = !isInside;
        }
        return isInside;
    }

    public bool Touches(in Rect box)
    {
        if (m_Lines.Count == 0 || box.Min != Vector2.Min(box.Min, m_Max) || box.Max != Vector2.Max(box.Max, m_Min))
            return false;
        foreach ((Vector2 from, Vector2 to) in m_Lines)
        {
            if (Distance(box, from, to) <= m_Radius)
                return true;
        }
        return Contains(box.Center);
    }

    static float Distance(Vector2 point, Vector2 from, Vector2 to)
    {
        Vector2 along = to - from;
        float length = along.LengthSquared(), t = length > 0 ? Math.Clamp(Vector2.Dot(point - from, along) / length, 0, 1) : 0;
        return Vector2.Distance(point, from + along * t);
    }

    static float Distance(in Rect box, Vector2 from, Vector2 to)
    {
        if (Crosses(box, from, to))
            return 0;
        // Where neither cuts the other, a corner of one of them is nearest.
        float ofLine = MathF.Min(Vector2.Distance(from, Vector2.Clamp(from, box.Min, box.Max)), Vector2.Distance(to, Vector2.Clamp(to, box.Min, box.Max)));
        float ofLeft = MathF.Min(Distance(box.Min, from, to), Distance(new Vector2(box.Min.X, box.Max.Y), from, to));
        float ofRight = MathF.Min(Distance(box.Max, from, to), Distance(new Vector2(box.Max.X, box.Min.Y), from, to));
        return MathF.Min(ofLine, MathF.Min(ofLeft, ofRight));
    }

    static bool Crosses(in Rect box, Vector2 from, Vector2 to)
    {
        Vector2 way = to - from, a = (box.Min - from) / way, b = (box.Max - from) / way;
        float enter = 0, leave = 1;
        for (int axis = 0; axis < 2; axis++)
        {
            if (way[axis] == 0 && (from[axis] < box.Min[axis] || from[axis] > box.Max[axis]))
                return false;
            if (way[axis] != 0)
                (enter, leave) = (MathF.Max(enter, MathF.Min(a[axis], b[axis])), MathF.Min(leave, MathF.Max(a[axis], b[axis])));
        }
        return enter <= leave;
    }
}
