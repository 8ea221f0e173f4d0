using System.Runtime.InteropServices;

namespace Stagehand;

/// <summary>One flat mesh made of many small ones.</summary>
sealed class ParticleMesh
{
    static readonly Mesh s_Square = Primitives.Create(Primitive.Quad);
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
            float time = particle.Age / particle.Life, size = particle.Size * (system.SizeOverLife?.Evaluate(time) ?? 1);
            Color color = system.ColorOverLife is { } colors ? particle.Color * colors.Evaluate(time) : particle.Color;
            Quaternion turn = Quaternion.CreateFromAxisAngle(particle.Axis, particle.Angle * Angles.ToRadians);
            // However they tumble, all stay in the layer that their system stands in.
            Vector3 right = Vector3.TransformNormal(Vector3.Transform(Vector3.UnitX * size, turn) with { Z = 0 }, toScene);
            Vector3 up = Vector3.TransformNormal(Vector3.Transform(Vector3.UnitY * size, turn) with { Z = 0 }, toScene);
            Mesh shape = shapes.Length == 0 ? s_Square : shapes[(int)(particle.Nature * shapes.Length)];
            if (shape.HasSoundIndices)
                Add(shape, Vector3.Transform(particle.Position, toScene) - origin, right, up, color);
        }
        Mesh.SetVertices(CollectionsMarshal.AsSpan(m_Vertices));
        Mesh.SetColors(CollectionsMarshal.AsSpan(m_Colors));
        Mesh.SetUvs(CollectionsMarshal.AsSpan(m_Uvs));
        Mesh.SetEdges(CollectionsMarshal.AsSpan(m_Edges));
        Mesh.SetIndices(CollectionsMarshal.AsSpan(m_Indices));
    }

    void Add(Mesh shape, Vector3 place, Vector3 right, Vector3 up, Color color)
    {
        int first = m_Vertices.Count, count = shape.Vertices.Length;
        Span<Vector3> vertices = Grow(m_Vertices, count);
        for (int i = 0; i < count; i++)
            vertices[i] = place + right * shape.Vertices[i].X + up * shape.Vertices[i].Y;

        Span<Color32> tinted = Grow(m_Colors, count);
        if (shape.Colors.Length < count)
            tinted.Fill((Color32)color);
        else
            Tint(shape.Colors, tinted, color);

        // Lists that not every shape has are filled up, so that each vertex finds its own.
        if (shape.Uvs.Length == count)
            shape.Uvs.CopyTo(Grow(m_Uvs, first + count - m_Uvs.Count)[^count..]);
        if (shape.Edges.Length == count)
            Turn(shape.Edges, Grow(m_Edges, first + count - m_Edges.Count)[^count..], right, up);

        Span<int> indices = Grow(m_Indices, shape.Indices.Length);
        for (int i = 0; i < indices.Length; i++)
            indices[i] = shape.Indices[i] + first;
    }

    static void Tint(ReadOnlySpan<Color32> colors, Span<Color32> tinted, Color color)
    {
        // In 256ths, so that a factor of 1 leaves every colour as it is.
        Vector4 scaled = Vector4.Clamp(color, Vector4.Zero, Vector4.One) * 256 + new Vector4(0.5f);
        (uint r, uint g, uint b, uint a) = ((uint)scaled.X, (uint)scaled.Y, (uint)scaled.Z, (uint)scaled.W);
        for (int i = 0; i < tinted.Length; i++)
            tinted[i] = new((byte)(colors[i].R * r >> 8), (byte)(colors[i].G * g >> 8), (byte)(colors[i].B * b >> 8), (byte)(colors[i].A * a >> 8));
    }

    /// <summary>The borders of a shape fade outwards, wherever that is once the particle has turned.</summary>
    static void Turn(ReadOnlySpan<MeshEdge> edges, Span<MeshEdge> turned, Vector3 right, Vector3 up)
    {
        Vector2 x = Direction(right), y = Direction(up);
        for (int i = 0; i < turned.Length; i++)
            turned[i] = edges[i] with { Step = x * edges[i].Step.X + y * edges[i].Step.Y };

        static Vector2 Direction(Vector3 side) => side is { X: 0, Y: 0 } ? default : Vector2.Normalize(new(side.X, side.Y));
    }

    static Span<T> Grow<T>(List<T> list, int count)
    {
        int before = list.Count;
        CollectionsMarshal.SetCount(list, before + count);
        return CollectionsMarshal.AsSpan(list)[before..];
    }
}
