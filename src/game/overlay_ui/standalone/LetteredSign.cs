using DezoLocalization;

namespace StandaloneStore;

/// <summary>Puts the words on a sign of the scene, in the player's language and as large as there is room. Nobody sees the sign empty.</summary>
public sealed partial class LetteredSign : Component
{
    [SceneData] public LocalizedMeshReference? Letters { get => field.OrNull(); internal set; }

    /// <summary>The room on the sign, around the object.</summary>
    [SceneData] public Vector2 Size { get; internal set; }

    [Find] partial MeshFilter? Filter { get; }

    protected override void Wake()
    {
        if (Letters?.Load().asset is not { } mesh || Filter is not { } filter)
            return;
        filter.SharedMesh = mesh;
        Vector2 fill = Size / Vector2.Max(mesh.Bounds.Size.AsVector2(), new(1e-3f));
        float scale = Math.Min(fill.X, fill.Y);
        Transform.LocalScale = new(scale, scale, 1);
        Transform.LocalPosition -= mesh.Bounds.Center * scale;
    }
}
