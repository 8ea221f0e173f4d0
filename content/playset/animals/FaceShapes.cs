using DezoCore.Depth;
using Packer.Art;

namespace Content.Playset;

/// <summary>
/// Cuts the drawn faces into what moves by itself. Both eyes are drawn as one part, but each has to move its own pupil: so the left
/// one serves for both, and the right one is its mirror image. Brows go with the mouth, since they are no part of the eyes' edge.
/// </summary>
/// <param name="nearer">How far all of it lies before the face.</param>
sealed class FaceShapes(ArtSheet drawing, string name, float nearer = 0)
{
    /// <summary>How much red the whites of eyes have at least, from 0 to 255. Lines and pupils have less.</summary>
    const int White = 128;

    delegate bool Belongs(Vector3 vertex, Color32 color);

    public float EyeDistance => -(Cut(Drawn("neutral", "eyes"), IsLeft)?.Bounds.Center.X ?? 0);

    public Mesh? Eye(string face) => Moved(EyeWithoutBrow(face), new(EyeDistance, 0));

    /// <summary>The pupil of a face around its own middle: whoever looks puts it into the middle of the eye.</summary>
    public Mesh? Pupil(string face) => Cut(Drawn(face, "pupils"), IsLeft) is { } pupil ? Moved(pupil, -pupil.Bounds.Center.AsVector2()) : null;

    public bool Has(string face) => drawing.Contains($"face-{name}-{face}");

    /// <summary>The eye of a face in one piece, with its pupil.</summary>
    public Mesh? Lid(string face) =>
        Moved(Joined(Cut(Drawn(face, "eyes"), IsLeft), Cut(Drawn(face, "pupils"), IsLeft)), new(EyeDistance, 0));

    public Mesh? Mouth(string face) =>
        Moved(Joined(Part(face, "mouth").ToSingleMesh(), HasWhite(face) ? Cut(Drawn(face, "eyes"), static (_, color) => color.R < White) : null), default);

    static bool IsLeft(Vector3 vertex, Color32 color) => vertex.X < 0;

    Mesh? EyeWithoutBrow(string face) => HasWhite(face)
        ? Cut(Drawn(face, "eyes"), static (vertex, color) => vertex.X < 0 && color.R >= White)
        : Cut(Drawn(face, "eyes"), IsLeft);

    bool HasWhite(string face) => Drawn(face, "eyes") is { } eyes && eyes.Colors.ToArray().Any(static color => color.R >= White);

    Mesh? Drawn(string face, string part) => Part(face, part).Mesh;
    ArtPart Part(string face, string part) => drawing[$"face-{name}-{face}-{part}"];

    /// <summary>The triangles whose corners all belong. None when there aren't any.</summary>
    static Mesh? Cut(Mesh? mesh, Belongs belongs)
    {
        if (mesh is null)
            return null;
        int[] kept = [.. Enumerable.Range(0, mesh.Vertices.Length).Where(i => belongs(mesh.Vertices[i], mesh.Colors[i]))];
        if (kept.Length == 0)
            return null;
        Dictionary<int, int> places = kept.Index().ToDictionary(static pair => pair.Item, static pair => pair.Index);
        Mesh cut = new();
        cut.SetVertices([.. kept.Select(i => mesh.Vertices[i])]);
        cut.SetColors([.. kept.Select(i => mesh.Colors[i])]);
        cut.SetEdges(mesh.Edges.IsEmpty ? [] : [.. kept.Select(i => mesh.Edges[i])]);
        cut.SetIndices([.. mesh.Indices.ToArray().Chunk(3).Where(corners => Array.TrueForAll(corners, places.ContainsKey)).SelectMany(static corners => corners).Select(corner => places[corner])]);
        return cut;
    }

    Mesh? Moved(Mesh? mesh, Vector2 way)
    {
        mesh?.SetVertices([.. mesh.Vertices.ToArray().Select(vertex => vertex + way.AsVector3() + nearer * Layer.Direction)]);
        return mesh;
    }

    static Mesh? Joined(params Mesh?[] meshes) => DezoPolygon.Meshes.Triangulator.CombineMeshes([.. meshes.OfType<Mesh>()]);
}
