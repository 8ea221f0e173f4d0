using DezoPolygon.Meshes;

namespace Packer.Art;

/// <summary>
/// A named piece of a drawing, drawn around its own joint. What it shows itself lies behind its parts, and these lie one
/// over the other in their order.
/// </summary>
public sealed class ArtPart(string name)
{
    readonly List<ArtPart> m_Parts = [];

    public string Name { get; } = name;

    /// <summary>The path of the drawing to which the part belongs.</summary>
    public string File { get; internal set; } = "";

    /// <summary>Where the joint is, in scene units from that of the parent; y up.</summary>
    public Vector2 Position { get; init; }

    /// <summary>How far the part is turned, in degrees, counter-clockwise.</summary>
    public float Angle { get; init; }

    public Vector2 Scale { get; init; } = Vector2.One;

    /// <summary>The part's own shapes without those of its parts; null when it has none.</summary>
    public Mesh? Mesh { get; internal set; }

    public IReadOnlyList<ArtPart> Parts => m_Parts;

    /// <summary>The parts right below this one, with its own shapes as one more behind the others.</summary>
    public IEnumerable<ArtPart> Shown => Mesh is null ? m_Parts : [new ArtPart(Name) { File = File, Mesh = Mesh }, .. m_Parts];

    /// <summary>The part of that name right below this one.</summary>
    public ArtPart this[string name] =>
        m_Parts.Find(part => part.Name == name)
            ?? throw new BadDataException($"there is no group '{name}' right below '{Name}' in {File}{NearestName.Suggest(name, m_Parts.Select(static part => part.Name))}");

    /// <summary>The matrix from the part's own space to that of its parent.</summary>
    public Matrix4x4 Matrix => Matrix4x4.CreateScale(Scale.X, Scale.Y, 1)
        * Matrix4x4.CreateRotationZ(Angle * Angles.ToRadians)
        * Matrix4x4.CreateTranslation(Position.X, Position.Y, 0);

    internal void Add(ArtPart part) => m_Parts.Add(part);

    /// <summary>The part itself and everything below it, in the order in which they are drawn.</summary>
    public IEnumerable<ArtPart> All()
    {
        yield return this;
        foreach (ArtPart part in m_Parts)
        {
            foreach (ArtPart inner in part.All())
                yield return inner;
        }
    }

    /// <summary>The part with all that is below it as one mesh around its joint, for what never moves in itself. Null when nothing is drawn.</summary>
    public Mesh? ToSingleMesh()
    {
        List<Mesh> meshes = [];
        Collect(Matrix4x4.Identity, meshes);
        Mesh? mesh = Triangulator.CombineMeshes(meshes);
        mesh?.Name = Name;
        return mesh;
    }

    void Collect(Matrix4x4 toRoot, List<Mesh> meshes)
    {
        if (Mesh is not null)
            meshes.Add(Moved(Mesh, toRoot));
        foreach (ArtPart part in m_Parts)
            part.Collect(part.Matrix * toRoot, meshes);
    }

    static Mesh Moved(Mesh mesh, Matrix4x4 matrix)
    {
        Mesh moved = new();
        moved.SetVertices([.. mesh.Vertices.ToArray().Select(vertex => Vector3.Transform(vertex, matrix))]);
        moved.SetIndices(mesh.Indices);
        moved.SetColors(mesh.Colors);
        // Borders step by pixels of the screen, so they only turn.
        moved.SetEdges([.. mesh.Edges.ToArray().Select(edge => edge with { Step = Turned(edge.Step, matrix) })]);
        return moved;
    }

    static Vector2 Turned(Vector2 step, Matrix4x4 matrix)
    {
        Vector2 turned = Vector2.TransformNormal(step, matrix);
        return turned.Length() > 0 ? turned * (step.Length() / turned.Length()) : step;
    }
}
