using System.Runtime.InteropServices;

namespace Stagehand.UI;

/// <summary>The triangles of a mesh while it is put together, in the space of its canvas.</summary>
sealed class MeshDraft
{
    readonly List<Vector3> m_Vertices = [];
    readonly List<Color32> m_Colors = [];
    readonly List<Vector2> m_Uvs = [];
    readonly List<MeshEdge> m_Edges = [];
    readonly List<int> m_Indices = [];
    bool m_HasEdges;

    public int VertexCount => m_Vertices.Count;
    public ReadOnlySpan<Vector3> Vertices => CollectionsMarshal.AsSpan(m_Vertices);
    public List<int> Indices => m_Indices;

    public void Add(Vector3 vertex, Color32 color, Vector2 uv, Vector2 edge)
    {
        m_Vertices.Add(vertex);
        m_Colors.Add(color);
        m_Uvs.Add(uv);
        m_Edges.Add(new(edge, false));
        m_HasEdges |= edge != default;
    }

    /// <summary>Adds a vertex on the way from one to another, and returns its number.</summary>
    public int AddBetween(int from, int to, float share)
    {
        Add(Vector3.Lerp(m_Vertices[from], m_Vertices[to], share),
            (Color32)Color.Lerp(m_Colors[from], m_Colors[to], share),
            Vector2.Lerp(m_Uvs[from], m_Uvs[to], share),
            Vector2.Lerp(m_Edges[from].Step, m_Edges[to].Step, share));
        return m_Vertices.Count - 1;
    }

    /// <summary>Gives everything to the mesh and begins anew.</summary>
    public void MoveTo(Mesh mesh)
    {
        mesh.SetVertices(Vertices);
        mesh.SetColors(CollectionsMarshal.AsSpan(m_Colors));
        mesh.SetUvs(CollectionsMarshal.AsSpan(m_Uvs));
        // Text and plain boxes have none, and are drawn a little faster for it.
        mesh.SetEdges(m_HasEdges ? CollectionsMarshal.AsSpan(m_Edges) : []);
        mesh.SetIndices(CollectionsMarshal.AsSpan(m_Indices));
        Clear();
    }

    /// <summary>Forgets the vertices and indices that have come since there were so many.</summary>
    public void TakeBack(int vertices, int indices)
    {
        CollectionsMarshal.SetCount(m_Vertices, vertices);
        CollectionsMarshal.SetCount(m_Colors, vertices);
        CollectionsMarshal.SetCount(m_Uvs, vertices);
        CollectionsMarshal.SetCount(m_Edges, vertices);
        CollectionsMarshal.SetCount(m_Indices, indices);
    }

    public void Clear()
    {
        m_Vertices.Clear();
        m_Colors.Clear();
        m_Uvs.Clear();
        m_Edges.Clear();
        m_Indices.Clear();
        m_HasEdges = false;
    }
}
