namespace Stagehand;

/// <summary>
/// Triangles with colours. Lists that a mesh lacks are empty; the others have one entry for each vertex.
/// Rewriting one every frame is cheap: the arrays are kept and only grow.
/// </summary>
public sealed class Mesh : EngineObject
{
    Buffer<Vector3> m_Vertices;
    Buffer<Color32> m_Colors;
    Buffer<Vector2> m_Uvs;
    Buffer<Vector3> m_Normals;
    Buffer<MeshEdge> m_Edges;
    Buffer<ushort> m_ShortIndices;
    Buffer<int> m_Indices;
    uint m_HighestIndex;

    public Mesh(string name = "") => Name = name;

    public ReadOnlySpan<Vector3> Vertices => m_Vertices.Span;
    public ReadOnlySpan<Color32> Colors => m_Colors.Span;
    public ReadOnlySpan<Vector2> Uvs => m_Uvs.Span;
    public ReadOnlySpan<Vector3> Normals => m_Normals.Span;

    /// <summary>What smooths the borders of flat shapes; see <see cref="MeshEdge"/>.</summary>
    public ReadOnlySpan<MeshEdge> Edges => m_Edges.Span;

    /// <summary>
    /// The corners of the triangles as numbers of vertices: three for each, in any direction, since both sides of a mesh are seen.
    /// </summary>
    public MeshIndices Indices => new(m_ShortIndices.Span, m_Indices.Span);

    /// <summary>False while indices point at vertices that aren't there; such a mesh isn't drawn.</summary>
    internal bool HasValidIndices => m_HighestIndex < (uint)m_Vertices.Span.Length;

    /// <summary>The box around all vertices, in the mesh's own space. Kept up to date by <see cref="SetVertices"/>.</summary>
    public Bounds Bounds { get; set; }

    /// <summary>Changes whenever the content does, so that a copy on the graphics card knows when it is old.</summary>
    internal int Version { get; private set; }

    public void SetVertices(ReadOnlySpan<Vector3> vertices)
    {
        m_Vertices.Set(vertices);
        Bounds = Bounds.Around(vertices);
        Version++;
    }

    public void SetColors(ReadOnlySpan<Color32> colors) => Set(ref m_Colors, colors);
    public void SetUvs(ReadOnlySpan<Vector2> uvs) => Set(ref m_Uvs, uvs);
    public void SetNormals(ReadOnlySpan<Vector3> normals) => Set(ref m_Normals, normals);
    public void SetEdges(ReadOnlySpan<MeshEdge> edges) => Set(ref m_Edges, edges);

    public void SetIndices(ReadOnlySpan<int> indices)
    {
        uint highest = 0;
        foreach (int index in indices)
            highest = Math.Max(highest, (uint)index);
        m_HighestIndex = highest;
        bool isShort = highest <= ushort.MaxValue;
        Set(ref m_Indices, isShort ? [] : indices);
        Span<ushort> few = m_ShortIndices.Take(isShort ? indices.Length : 0);
        for (int i = 0; i < few.Length; i++)
            few[i] = (ushort)indices[i];
    }

    public void SetIndices(MeshIndices indices) => SetIndices(indices.ToArray());

    void Set<T>(ref Buffer<T> buffer, ReadOnlySpan<T> items)
    {
        buffer.Set(items);
        Version++;
    }

    struct Buffer<T>
    {
        T[]? m_Items;
        int m_Count;

        public readonly ReadOnlySpan<T> Span => m_Items.AsSpan(0, m_Count);

        public void Set(ReadOnlySpan<T> items) => items.CopyTo(Take(items.Length));

        public Span<T> Take(int count)
        {
            if (m_Items is null || m_Items.Length < count)
                m_Items = new T[count];
            m_Count = count;
            return m_Items.AsSpan(0, count);
        }
    }
}
