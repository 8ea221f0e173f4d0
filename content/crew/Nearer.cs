using DezoCore.Depth;
using Packer;

namespace Content.Crew;

/// <summary>
/// Brings a part before those that follow it. Parts lie one over the other in the order of their slots, but a few have to lie over what is
/// in the next ones: a face over the freckles, a sleeve over the elbow that grows out of it. Their corners are a little nearer than their
/// object.
/// </summary>
static class Nearer
{
    /// <summary>The depth of a slot with a part in it; and half a layer more, which lies before all that a slot holds and behind all that follows it.</summary>
    const float Slot = 2 * Layer.Spacing, Between = Layer.Spacing / 2;

    /// <summary>How much nearer something on the skin has to be to lie before the face as well, and still behind the glasses.</summary>
    public const float OverFace = Slot / 2;

    /// <summary>How much nearer something has to be to lie just before the parts of so many slots that follow.</summary>
    public static float Over(int slots) => slots * Slot + Between;

    public static Mesh Bring(Mesh mesh, float by)
    {
        Mesh nearer = new(mesh.Name);
        nearer.SetVertices([.. mesh.Vertices.ToArray().Select(vertex => vertex + by * Layer.Direction)]);
        nearer.SetIndices(mesh.Indices);
        nearer.SetEdges(mesh.Edges);
        nearer.SetColors(mesh.Colors);
        return nearer;
    }

    public static void Bring(Workbench bench, SceneObject drawn, float by)
    {
        if (drawn.Find<MeshFilter>() is not { SharedMesh: { } mesh } filter)
            return;
        string path = $"content/crew/nearer/{drawn.Name}.mesh";
        if (bench.Find(path) is null)
            bench.Mesh(path, () => Bring(mesh, by));
        filter.SharedMesh = Author.Asset<Mesh>(path);
    }
}
