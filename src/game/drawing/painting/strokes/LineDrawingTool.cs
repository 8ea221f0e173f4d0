using DezoTouch;

namespace DezoDrawing;

/// <summary>
/// Paints a line for each finger: thick where it is fast, thin where it is slow. A line is forgotten as soon as all of it is in the
/// picture.
/// </summary>
public sealed partial class LineDrawingTool : Component, IDrawingTool
{
    readonly LineGeometry m_Geometry = new();
    readonly Dictionary<int, Line> m_Lines = [];
    readonly List<(int Identifier, Line Line)> m_Ended = [];
    readonly Stack<Line> m_Free = [];
    [SceneData] internal LineOptions m_Options;

    /// <summary>Of the points that come next.</summary>
    [SceneData] public Color Color { get; set; } = Color.Black;

    [SceneData] public partial Material? Material { get; internal set; }

    public LineOptions Options { get => m_Options; set => m_Options = value; }

    /// <summary>What was drawn last.</summary>
    public Mesh Mesh { get; } = new("strokes");

    public LineDrawingTool() => m_Options.Reset();

    /// <summary>From where lines have their points to the picture, which goes from 0 to 1 each way.</summary>
    public static Matrix4x4 GetMeshMatrix(DrawingSurface surface) =>
        Matrix4x4.CreateScale(new Vector3(Vector2.One / surface.Size, 0)) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0);

    public static Matrix4x4 GetProjectionMatrix() => Camera.Orthographic(0, 1, 0, 1, -1, 1);

    public Line? FindLine(int identifier) => m_Lines.GetValueOrDefault(identifier);

    public Line FindOrCreateLine(int identifier) => FindLine(identifier) ?? CreateLine(identifier);

    public Line CreateLine(int identifier)
    {
        Line line = m_Free.TryPop(out Line? free) ? free : new();
        SetLine(identifier, line);
        return line;
    }

    /// <summary>None takes the line away, with all that hasn't been drawn of it.</summary>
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
        // A finger can be back before its last line has been drawn.
        if (FindLine(touch.Identifier) is { IsDirty: true } last)
        {
            last.End();
            m_Ended.Add((touch.Identifier, last));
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

    public void OnTouchEnded(DrawingSurface surface, Touch touch) => FindLine(touch.Identifier)?.OnTouchEnded(surface, Color, touch, m_Options);

    public void OnTouchCancelled(DrawingSurface surface, Touch touch) => OnTouchEnded(surface, touch);

    public void OnRender(DrawingSurface surface)
    {
        m_Geometry.Reset();
        foreach ((_, Line line) in m_Ended)
            Finish(line);
        m_Ended.Clear();
        foreach ((int identifier, Line line) in m_Lines)
        {
            line.OnRender(m_Geometry);
            if (line.IsEnded)
                m_Ended.Add((identifier, line));
        }
        foreach ((int identifier, Line line) in m_Ended)
        {
            RemoveLine(identifier);
            m_Free.Push(line);
        }
        m_Ended.Clear();
        m_Geometry.CopyToMesh(Mesh);
        if (m_Geometry.VertexCount > 0 && Material is { } material && surface.RenderTexture is not null)
            surface.Invoke((Mesh, surface, material), static draw => Pen.Mesh(draw.Mesh, GetMeshMatrix(draw.surface), draw.material, GetProjectionMatrix()));
    }

    void Finish(Line line)
    {
        line.OnRender(m_Geometry);
        m_Free.Push(line);
    }
}
