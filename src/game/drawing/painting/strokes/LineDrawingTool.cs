using DezoTouch;

namespace DezoDrawing;

/// <summary>Paints a line for each finger: thick where it is fast, thin where it is slow.</summary>
public sealed partial class LineDrawingTool : Component, IDrawingTool
{
    /// <summary>How many lines there are before one of them serves again: the oldest that is all in the picture. Each new finger has a number of its own, so there would be more and more.</summary>
    const int MostLines = 16;

    readonly LineGeometry m_Geometry = new();
    readonly OrderedDictionary<int, Line> m_Lines = [];

    /// <summary>Ended lines that still have to be drawn, though their fingers have begun the next ones already.</summary>
    readonly List<Line> m_Overtaken = [];

    [SceneData] internal LineOptions m_Options;

    /// <summary>The colour of the points that come next.</summary>
    [SceneData] public Color Color { get; set; } = Color.Black;

    [SceneData] public partial Material? Material { get; internal set; }

    public LineOptions Options { get => m_Options; set => m_Options = value; }

    /// <summary>The triangles of what was drawn last.</summary>
    public Mesh Mesh { get; } = new("strokes");

    public LineDrawingTool() => m_Options.Reset();

    /// <summary>The matrix from the space in which lines have their points to the picture, which goes from 0 to 1 each way.</summary>
    public static Matrix4x4 GetMeshMatrix(DrawingSurface surface) =>
        Matrix4x4.CreateScale(new Vector3(Vector2.One / surface.Size, 0)) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0);

    public static Matrix4x4 GetProjectionMatrix() => Camera.Orthographic(0, 1, 0, 1, -1, 1);

    public Line? FindLine(int identifier) => m_Lines.GetValueOrDefault(identifier);

    public Line FindOrCreateLine(int identifier) => FindLine(identifier) ?? CreateLine(identifier);

    public Line CreateLine(int identifier)
    {
        Line line = TakeOldestDrawn() ?? new();
        SetLine(identifier, line);
        return line;
    }

    /// <summary>Sets the line of a finger; null takes the line away, with all that hasn't been drawn of it.</summary>
    public void SetLine(int identifier, Line? line)
    {
        if (line is null)
            m_Lines.Remove(identifier);
        else
            m_Lines[identifier] = line;
    }

    public void RemoveLine(int identifier) => SetLine(identifier, null);

    public Vector2 GetLastRenderedPoint(Touch touch) => FindLine(touch.Identifier)?.LastRenderedPoint ?? default;

    public bool OnTouchBegan(DrawingSurface surface, Touch touch)
    {
        if (FindLine(touch.Identifier) is { IsDirty: true } last)
        {
            last.End();
            m_Overtaken.Add(last);
            RemoveLine(touch.Identifier);
        }
        FindOrCreateLine(touch.Identifier).OnTouchBegan(surface, Color, touch, m_Options);
        return true;
    }

    public void OnTouchMoved(DrawingSurface surface, Touch touch)
    {
        if (FindLine(touch.Identifier) is { IsEnded: false } line)
            line.OnTouchMoved(surface, Color, touch, m_Options);
        else
            OnTouchBegan(surface, touch);
    }

    public void OnTouchEnded(DrawingSurface surface, Touch touch)
    {
        if (FindLine(touch.Identifier) is { IsEnded: false } line)
            line.OnTouchEnded(surface, Color, touch, m_Options);
    }

    public void OnTouchCancelled(DrawingSurface surface, Touch touch) => OnTouchEnded(surface, touch);

    public void OnRender(DrawingSurface surface)
    {
        m_Geometry.Reset();
        foreach (Line line in m_Overtaken)
            line.OnRender(m_Geometry);
        m_Overtaken.Clear();
        foreach ((_, Line line) in m_Lines)
            line.OnRender(m_Geometry);
        m_Geometry.CopyToMesh(Mesh);
        if (m_Geometry.VertexCount > 0 && Material is { } material && surface.RenderTexture is not null)
            surface.Invoke((Mesh, surface, material), static draw => Pen.Mesh(draw.Mesh, GetMeshMatrix(draw.surface), draw.material, GetProjectionMatrix()));
    }

    Line? TakeOldestDrawn()
    {
        if (m_Lines.Count < MostLines)
            return null;
        foreach ((int identifier, Line line) in m_Lines)
        {
            if (line is not { IsEnded: true, IsDirty: false })
                continue;
            RemoveLine(identifier);
            return line;
        }
        return null;
    }
}
