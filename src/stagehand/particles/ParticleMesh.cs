using System.Runtime.InteropServices;

namespace Stagehand;

/// <summary>One flat mesh made of many small ones.</summary>
sealed class ParticleMesh
{
    readonly List<Vector3> m_Vertices = [];
    readonly List<Color32> m_Colors = [];
    readonly List<Vector2> m_Uvs = [];
    readonly List<MeshEdge> m_Edges = [];
    readonly List<int> m_Indices = [];

    public Mesh Mesh { get; } = new("particles");

    /// <summary>The vertices are counted from the origin, in the scene.</summary>
    public void Draw(ParticleSystem system, Mesh[] shapes, Vector3 origin)
    {
        m_Vertices.Clear();
        m_Colors.Clear();
        m_Uvs.Clear();
        m_Edges.Clear();
        m_Indices.Clear();
        ref readonly Matrix4x4 toScene = ref system.SpaceToScene;
        foreach (ref readonly Particle particle in system.Shown)
        {
            float size = system.SizeOf(particle);
            Quaternion turn = Quaternion.CreateFromAxisAngle(particle.Axis, particle.Angle * Angles.ToRadians);
            // However they tumble, all stay in the layer that their system stands in.
            Vector3 right = Vector3.TransformNormal(Vector3.Transform(Vector3.UnitX * size, turn) with { Z = 0 }, toScene);
            Vector3 up = Vector3.TransformNormal(Vector3.Transform(Vector3.UnitY * size, turn) with { Z = 0 }, toScene);
            Mesh shape = shapes[Math.Clamp((int)(particle.Nature * shapes.Length), 0, shapes.Length - 1)];
            if (shape.HasSoundIndices)
                Add(shape, Vector3.Transform(particle.Position, toScene) - origin, right, up, system.ColorOf(particle));
        }
        if (m_Uvs.Count > 0)
            Take(m_Uvs, m_Vertices.Count, 0);
        if (m_Edges.Count > 0)
            Take(m_Edges, m_Vertices.Count, 0);
        Mesh.SetVertices(CollectionsMarshal.AsSpan(m_Vertices));
        Mesh.SetColors(CollectionsMarshal.AsSpan(m_Colors));
        Mesh.SetUvs(CollectionsMarshal.AsSpan(m_Uvs));
        Mesh.SetEdges(CollectionsMarshal.AsSpan(m_Edges));
        Mesh.SetIndices(CollectionsMarshal.AsSpan(m_Indices));
    }

    void Add(Mesh shape, Vector3 place, Vector3 right, Vector3 up, Color color)
    {
        ReadOnlySpan<Vector3> corners = shape.Vertices;
        int first = m_Vertices.Count, count = corners.Length;
        Span<Vector3> vertices = Take(m_Vertices, first, count);
        for (int i = 0; i < vertices.Length; i++)
            vertices[i] = place + right * corners[i].X + up * corners[i].Y;

        Span<Color32> tinted = Take(m_Colors, first, count);
        if (shape.Colors.Length < count)
            tinted.Fill((Color32)color);
        else
            MeshBatch.Tint(shape.Colors[..count], tinted, color);

        if (shape.Uvs.Length == count)
            shape.Uvs.CopyTo(Take(m_Uvs, first, count));
        if (shape.Edges.Length == count)
            Turn(shape.Edges, Take(m_Edges, first, count), right, up);

        MeshIndices triangles = shape.Indices;
        Span<int> indices = Take(m_Indices, m_Indices.Count, triangles.Length);
        for (int i = 0; i < indices.Length; i++)
            indices[i] = triangles[i] + first;
    }

    /// <summary>The borders of a shape fade outwards, wherever that is once the particle has turned.</summary>
    static void Turn(ReadOnlySpan<MeshEdge> edges, Span<MeshEdge> turned, Vector3 right, Vector3 up)
    {
        Vector2 x = Direction(right), y = Direction(up);
        for (int i = 0; i < turned.Length; i++)
            turned[i] = edges[i] with { Step = x * edges[i].Step.X + y * edges[i].Step.Y };

        static Vector2 Direction(Vector3 side) => side is { X: 0, Y: 0 } ? default : Vector2.Normalize(new(side.X, side.Y));
    }

    /// <summary>Room for the next vertices. Those before them that had no such entry get an empty one.</summary>
    static Span<T> Take<T>(List<T> list, int first, int count)
    {
        int before = list.Count;
        CollectionsMarshal.SetCount(list, first + count);
        Span<T> all = CollectionsMarshal.AsSpan(list);
        all[before..first].Clear();
        return all[first..];
    }
}
