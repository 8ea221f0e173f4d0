using System.Runtime.InteropServices;

namespace Stagehand.UI;

/// <summary>A corner of what a graphic shows, in the space of its own rectangle. With edges, as meshes have them, its borders are smooth.</summary>
public readonly record struct GraphicVertex(Vector3 Position, Color32 Color, Vector2 Uv = default, MeshEdge Edge = default);

/// <summary>The triangles of a graphic. They are kept and filled anew, so that a page which moves allocates nothing.</summary>
public sealed class GraphicMesh
{
    readonly List<GraphicVertex> m_Vertices = [];
    readonly List<int> m_Indices = [];

    public Span<GraphicVertex> Vertices => CollectionsMarshal.AsSpan(m_Vertices);

    /// <summary>The corners of the triangles as numbers of vertices: three for each, in any direction.</summary>
    public ReadOnlySpan<int> Indices => CollectionsMarshal.AsSpan(m_Indices);

    public void Clear()
    {
        m_Vertices.Clear();
        m_Indices.Clear();
    }

    /// <summary>Adds vertices with triangles of their own; the indices count from the first of these vertices.</summary>
    public void Add(ReadOnlySpan<GraphicVertex> vertices, ReadOnlySpan<int> indices)
    {
        int first = m_Vertices.Count;
        m_Vertices.AddRange(vertices);
        foreach (int index in indices)
            m_Indices.Add(first + index);
    }

    /// <summary>Adds vertices with the triangles of a mesh; the indices count from the first of these vertices.</summary>
    public void Add(ReadOnlySpan<GraphicVertex> vertices, MeshIndices indices)
    {
        int first = m_Vertices.Count;
        m_Vertices.AddRange(vertices);
        foreach (int index in indices)
            m_Indices.Add(first + index);
    }

    /// <summary>Adds vertices of which every three are a triangle.</summary>
    public void AddTriangles(ReadOnlySpan<GraphicVertex> vertices)
    {
        for (int i = 0; i < vertices.Length; i++)
            m_Indices.Add(m_Vertices.Count + i);
        m_Vertices.AddRange(vertices);
    }

    public void AddQuad(in Rect place, Color32 color, in Rect uv = default) =>
        Add([
            new(new(place.Min, 0), color, uv.Min),
            new(new(place.X, place.Max.Y, 0), color, new(uv.X, uv.Max.Y)),
            new(new(place.Max, 0), color, uv.Max),
            new(new(place.Max.X, place.Y, 0), color, new(uv.Max.X, uv.Y)),
        ], [0, 1, 2, 2, 3, 0]);

    /// <summary>Lets the borders of all that is in the mesh fade over about a pixel, at every size.</summary>
    internal void SmoothBorders() => UI.SmoothBorders.AddTo(m_Vertices, m_Indices);

    /// <summary>Adds all triangles to the list, three vertices for each.</summary>
    public void GetTriangles(List<GraphicVertex> into)
    {
        foreach (int index in m_Indices)
            into.Add(m_Vertices[index]);
    }
}

/// <summary>
/// A component beside a graphic that changes its triangles once they are filled: an outline, a shadow. Those of one object
/// work in the order in which they stand on it.
/// </summary>
public interface IGraphicModifier
{
    void Modify(GraphicMesh mesh);
}
