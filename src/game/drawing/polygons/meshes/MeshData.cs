namespace DezoPolygon.Meshes;

/// <summary>The lists of a mesh, open for editing. Optional ones that don't fit the vertices count as absent.</summary>
public sealed class MeshData
{
    public readonly List<Vector3> Vertices;
    public readonly List<int> Triangles;
    public readonly List<Color32>? Colors;
    public readonly List<Vector3>? Normals;
    public readonly List<Vector2>? UV0;

    public MeshData(Mesh mesh)
    {
        Vertices = [.. mesh.Vertices];
        Triangles = [.. mesh.Indices];
        Colors = PerVertex(mesh.Colors);
        Normals = PerVertex(mesh.Normals);
        UV0 = PerVertex(mesh.Uvs);
    }

    /// <summary>Makes empty lists, with the same optional ones as the source.</summary>
    public MeshData(int capacity, MeshData source)
    {
        Vertices = new(capacity);
        Triangles = new(capacity * 3);
        Colors = source.Colors is null ? null : new(capacity);
        Normals = source.Normals is null ? null : new(capacity);
        UV0 = source.UV0 is null ? null : new(capacity);
    }

    public Mesh CreateMesh(string name)
    {
        Mesh mesh = new(name);
        mesh.SetVertices(Span(Vertices));
        mesh.SetIndices(Span(Triangles));
        mesh.SetColors(Span(Colors));
        mesh.SetNormals(Span(Normals));
        mesh.SetUvs(Span(UV0));
        return mesh;
    }

    List<T>? PerVertex<T>(ReadOnlySpan<T> items) => items.Length == Vertices.Count ? [.. items] : null;

    static ReadOnlySpan<T> Span<T>(List<T>? items) => System.Runtime.InteropServices.CollectionsMarshal.AsSpan(items);
}
