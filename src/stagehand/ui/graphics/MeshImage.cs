namespace Stagehand.UI;

/// <summary>
/// A drawing in a rectangle. With a <see cref="Border"/> it stretches and its corners keep their shape; without one it keeps
/// its shape as a whole and stays inside.
/// </summary>
public sealed partial class MeshImage : Graphic, ILayoutElement
{
    const float CanvasUnitsPerMeshUnit = 100;

    Mesh? m_Drawing;
    Vector2 m_DrawnSize;
    Vector4 m_Border;
    bool m_IsOneColor;

    public MeshImage() => IsTouchable = false;

    [SceneData]
    public Mesh? Drawing
    {
        get => m_Drawing.OrNull();
        set => Change(ref m_Drawing, value);
    }

    /// <summary>
    /// The size of the rectangle for which the drawing was made, around its origin. What lies outside, as a shadow does, goes with the
    /// nearest edge. Without a size, it is as large as the mesh.
    /// </summary>
    [SceneData]
    public Vector2 DrawnSize
    {
        get => m_DrawnSize;
        set => Change(ref m_DrawnSize, value);
    }

    /// <summary>How far from the left, lower, right and upper edge the drawing keeps its shape.</summary>
    [SceneData]
    public Vector4 Border
    {
        get => m_Border;
        set => Change(ref m_Border, value);
    }

    /// <summary>Whether all of the drawing has the graphic's colour, which otherwise only tints it.</summary>
    [SceneData]
    public bool IsOneColor
    {
        get => m_IsOneColor;
        set => Change(ref m_IsOneColor, value);
    }

    // Only what keeps its shape has a size of its own; the rest takes the room that there is.
    float ILayoutElement.PreferredWidth => Border == default && Drawing is not null ? Drawn.Width : -1;
    float ILayoutElement.PreferredHeight => Border == default && Drawing is not null ? Drawn.Height : -1;

    Rect Drawn
    {
        get
        {
            if (m_DrawnSize != default || Drawing is not { } mesh)
                return new(-m_DrawnSize / 2, m_DrawnSize);
            return Rect.FromMinMax(mesh.Bounds.Min.AsVector2() * CanvasUnitsPerMeshUnit, mesh.Bounds.Max.AsVector2() * CanvasUnitsPerMeshUnit);
        }
    }

    protected override void Fill(GraphicMesh into)
    {
        if (Drawing is not { } mesh)
            return;
        Rect drawn = Drawn, rect = Transform.Rect;
        if (m_Border == default)
        {
            Vector2 fill = rect.Size / Vector2.Max(drawn.Size, new(1e-3f)), size = drawn.Size * MathF.Min(fill.X, fill.Y);
            rect = new(rect.Center - size / 2, size);
        }
        Stretch x = new(drawn.X, drawn.Width, m_Border.X, m_Border.Z, rect.X, rect.Width);
        Stretch y = new(drawn.Y, drawn.Height, m_Border.Y, m_Border.W, rect.Y, rect.Height);
        ReadOnlySpan<Vector3> places = mesh.Vertices;
        ReadOnlySpan<Color32> colors = mesh.Colors;
        ReadOnlySpan<MeshEdge> edges = mesh.Edges;
        bool hasColors = colors.Length >= places.Length, hasEdges = edges.Length >= places.Length, isTinted = Color != Color.White;
        Color32 plain = (Color32)Color;
        GraphicVertex[] vertices = System.Buffers.ArrayPool<GraphicVertex>.Shared.Rent(places.Length);
        for (int i = 0; i < places.Length; i++)
        {
            Vector3 place = new(x.Place(places[i].X * CanvasUnitsPerMeshUnit), y.Place(places[i].Y * CanvasUnitsPerMeshUnit), 0);
            Color32 color = m_IsOneColor || !hasColors ? plain : isTinted ? (Color32)(colors[i] * Color) : colors[i];
            vertices[i] = new(place, color, default, hasEdges ? edges[i] : default);
        }
        into.Add(vertices.AsSpan(0, places.Length), mesh.Indices);
        System.Buffers.ArrayPool<GraphicVertex>.Shared.Return(vertices);
    }

    /// <summary>Where things lie along one axis. A rectangle that is too small for both margins makes them smaller.</summary>
    readonly struct Stretch(float from, float size, float low, float high, float to, float room)
    {
        readonly float m_Margin = low + high > 0 ? Math.Min(1, room / (low + high)) : room / Math.Max(size, 1e-3f);
        readonly float m_Middle = Math.Max(0, room - low - high) / Math.Max(size - low - high, 1e-3f);

        public float Place(float at)
        {
            if (low + high <= 0)
                return to + (at - from) * m_Margin;
            if (at <= from + low)
                return to + (at - from) * m_Margin;
            if (at >= from + size - high)
                return to + room + (at - from - size) * m_Margin;
            return to + low * m_Margin + (at - from - low) * m_Middle;
        }
    }
}
