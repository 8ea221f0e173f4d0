namespace DezoDrawing;

/// <summary>The triangles with which all lines are drawn at once. Its lists are kept, and only grow.</summary>
public sealed class LineGeometry
{
    public Color32[] Colors { get; private set; } = [];
    public int ColorCount { get; private set; }
    public int[] Triangles { get; private set; } = [];
    public int TriangleCount { get; private set; }
    public Vector3[] Vertices { get; private set; } = [];
    public int VertexCount { get; private set; }

    public void Reset()
    {
        ColorCount = 0;
        TriangleCount = 0;
        VertexCount = 0;
    }

    public void AddColorCapacity(int count) => Colors = WithRoom(Colors, ColorCount, count);
    public void AddTriangleCapacity(int count) => Triangles = WithRoom(Triangles, TriangleCount, count);
    public void AddVertexCapacity(int count) => Vertices = WithRoom(Vertices, VertexCount, count);

    public void CopyToMesh(Mesh mesh)
    {
        mesh.SetVertices(Vertices.AsSpan(0, VertexCount));
        mesh.SetIndices(Triangles.AsSpan(0, TriangleCount));
        mesh.SetColors(Colors.AsSpan(0, ColorCount));
    }

    internal void AddCapacity(int vertices, int indices)
    {
        AddColorCapacity(vertices);
        AddTriangleCapacity(indices);
        AddVertexCapacity(vertices);
    }

    internal void Add(Vector2 vertex, Color32 color)
    {
        Vertices[VertexCount++] = new(vertex, 0);
        Colors[ColorCount++] = color;
    }

    /// <param name="first">The vertex from which the indices count.</param>
    internal void Add(int first, ReadOnlySpan<int> indices)
    {
        foreach (int index in indices)
            Triangles[TriangleCount++] = first + index;
    }

    static T[] WithRoom<T>(T[] items, int used, int more)
    {
        if (items.Length < used + more)
            Array.Resize(ref items, items.Length + more);
        return items;
    }
}
