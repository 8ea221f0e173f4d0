namespace DezoPlayset.Utils.Mesh;

/// <summary>A mesh while it is being built. Lists that it lacks are null.</summary>
public sealed class MeshData
{
    /// <summary>Makes room for so many vertices, with the lists that the source has.</summary>
    public MeshData(int initialCapacity, MeshData? source)
    {
        (Vertices, Triangles) = (new(initialCapacity), new(initialCapacity * 3));
        Colors = source?.Colors is null ? null : new(initialCapacity);
        Normals = source?.Normals is null ? null : new(initialCapacity);
        UV0 = source?.UV0 is null ? null : new(initialCapacity);
    }

    public MeshData(Stagehand.Mesh mesh)
    {
        (Vertices, Triangles) = ([.. mesh.Vertices], [.. mesh.Indices]);
        Colors = [.. mesh.Colors];
        Normals = [.. mesh.Normals];
        UV0 = [.. mesh.Uvs];
    }

    public List<Vector3> Vertices { get; }

    /// <summary>The indices of the vertices, three for each triangle.</summary>
    public List<int> Triangles { get; }
    public List<Color32>? Colors { get; }
    public List<Vector3>? Normals { get; }
    public List<Vector2>? UV0 { get; }

    public Stagehand.Mesh CreateMesh(string name)
    {
        Stagehand.Mesh mesh = new(name);
        mesh.SetVertices([.. Vertices]);
        mesh.SetIndices([.. Triangles]);
        mesh.SetColors([.. Colors ?? []]);
        mesh.SetNormals([.. Normals ?? []]);
        mesh.SetUvs([.. UV0 ?? []]);
        return mesh;
    }
}
