using Stagehand.UI;

namespace DezoUI;

/// <summary>
/// Triangles of simple shapes, three vertices for each, in the space of a graphic's rectangle. Angles are in degrees,
/// counter-clockwise from the right.
/// </summary>
public static class GraphicUtil
{
    /// <summary>An arc has a corner every so many degrees.</summary>
    const int Step = 6;

    /// <summary>Whether a rectangle is too small to be worth a triangle.</summary>
    public static bool IsEmpty(in Rect rect) => rect.Size.Length() < 1;

    public static void AddRectFill(List<GraphicVertex> verts, in Rect rect, Color color, FillType fillType)
    {
        if (fillType == FillType.None || IsEmpty(rect))
            return;
        Vector2 min = rect.Min, max = rect.Max;
        AddTriangle(verts, min, new(min.X, max.Y), max, (Color32)color);
        AddTriangle(verts, max, new(max.X, min.Y), min, (Color32)color);
    }

    /// <summary>Adds the part of the ellipse in the rectangle that begins at the offset and reaches over the length.</summary>
    public static void AddEllipseFill(List<GraphicVertex> verts, in Rect rect, Color color, FillType fillType, int offset, int length)
    {
        if (fillType == FillType.None || IsEmpty(rect))
            return;
        Vector2 center = rect.Center, radius = rect.Size / 2;
        for (int i = 0; i < length / Step; i++)
        {
            (Vector2 from, Vector2 to) = Arc(offset, length, i);
            AddTriangle(verts, center, center + radius * from, center + radius * to, (Color32)color);
        }
    }

    /// <summary>Adds a band along one edge, without the corners.</summary>
    public static void AddRectOutline(List<GraphicVertex> verts, in Rect rect, Color color, int size, OutlineType outlineType, EdgeType edgeType)
    {
        if (outlineType == OutlineType.None || IsEmpty(rect))
            return;
        float outer = outlineType == OutlineType.Outer ? size : 0, inner = outlineType == OutlineType.Inner ? -size : 0;
        Vector2 min = rect.Min, max = rect.Max;
        // Both ends of the edge, each on the inner and on the outer side of the band.
        (Vector2 a, Vector2 b, Vector2 c, Vector2 d) = edgeType switch
        {
            EdgeType.Top => (new Vector2(min.X, max.Y + inner), new Vector2(min.X, max.Y + outer), new Vector2(max.X, max.Y + outer), new Vector2(max.X, max.Y + inner)),
            EdgeType.Left => (new(min.X - outer, min.Y), new(min.X - outer, max.Y), new(min.X - inner, max.Y), new(min.X - inner, min.Y)),
            EdgeType.Bottom => (new(min.X, min.Y - inner), new(min.X, min.Y - outer), new(max.X, min.Y - outer), new(max.X, min.Y - inner)),
            _ => (new(max.X + outer, min.Y), new(max.X + outer, max.Y), new(max.X + inner, max.Y), new(max.X + inner, min.Y)),
        };
        AddTriangle(verts, a, b, c, (Color32)color);
        AddTriangle(verts, c, d, a, (Color32)color);
    }

    public static void AddEllipseOutline(List<GraphicVertex> verts, in Rect rect, Color color, int size, OutlineType outlineType, int offset, int length)
    {
        if (outlineType == OutlineType.None || IsEmpty(rect))
            return;
        Vector2 center = rect.Center, radius = rect.Size / 2;
        (Vector2 inner, Vector2 outer) = outlineType == OutlineType.Outer ? (radius, radius + new Vector2(size)) : (radius - new Vector2(size), radius);
        for (int i = 0; i < length / Step; i++)
        {
            (Vector2 from, Vector2 to) = Arc(offset, length, i);
            AddTriangle(verts, center + inner * from, center + outer * from, center + outer * to, (Color32)color);
            AddTriangle(verts, center + outer * to, center + inner * to, center + inner * from, (Color32)color);
        }
    }

    static (Vector2 From, Vector2 To) Arc(int offset, int length, int segment)
    {
        int step = length / (length / Step);
        return (Direction(offset + segment * step), Direction(offset + (segment + 1) * step));
    }

    static Vector2 Direction(int degrees)
    {
        (float sin, float cos) = MathF.SinCos(degrees * Angles.ToRadians);
        return new(cos, sin);
    }

    static void AddTriangle(List<GraphicVertex> verts, Vector2 a, Vector2 b, Vector2 c, Color32 color)
    {
        verts.Add(new(new(a, 0), color));
        verts.Add(new(new(b, 0), color));
        verts.Add(new(new(c, 0), color));
    }
}
