namespace DezoEngine;

/// <summary>A flip-book with one mesh for each frame, played in a fixed time.</summary>
public sealed partial class MeshAnimationAsset : DataAsset
{
    /// <summary>The meshes, one for each frame, in the order of play.</summary>
    [SceneData] public MeshAsset?[] Meshes { get; set; } = [];

    /// <summary>The seconds that all frames take together.</summary>
    [SceneData] public float Duration { get; set; }

    /// <summary>The sounds of the frames, if they have any.</summary>
    [SceneData] public partial MeshAudioAsset? Audio { get; set; }

    [SceneData] public Vector2 AnchorPoint { get; set; }
    [SceneData] public Vector2 ContentSize { get; set; }

    /// <summary>The box around the meshes of all frames and the origin.</summary>
    [SceneData] public Bounds Bounds { get; set; }

    /// <summary>The box around the content rectangles of all frames and the origin.</summary>
    [SceneData] public Bounds Crop { get; set; }

    /// <summary>How long each mesh is shown.</summary>
    public float Interval => Meshes.Length == 0 ? 0 : Duration / Meshes.Length;

    public void RecalculateBounds() => Bounds = Around(static mesh => mesh.Bounds);
    public void RecalculateCrop() => Crop = Around(static mesh => mesh.Crop);

    Bounds Around(Func<MeshAsset, Bounds> boundsOf)
    {
        Bounds around = default;
        foreach (MeshAsset? mesh in Meshes)
            around = mesh.Exists() ? around.Including(boundsOf(mesh)) : around;
        return around;
    }
}

/// <summary>One frame of a flip-book.</summary>
public sealed partial class MeshAsset : DataAsset
{
    [SceneData] public Mesh? Mesh { get => field.OrNull(); set; }

    /// <summary>Where the mesh's origin lies in its content rectangle, as parts of its width and height.</summary>
    [SceneData] public Vector2 AnchorPoint { get; set; }

    [SceneData] public Vector2 ContentSize { get; set; }

    /// <summary>Whether nothing shines through the mesh. Only the tools that make it ask.</summary>
    [SceneData] public bool IsOpaque { get; set; }

    public Bounds Bounds => Mesh?.Bounds ?? default;

    /// <summary>The content rectangle around the mesh's origin.</summary>
    public Bounds Crop => Bounds.FromMinMax(new(ContentSize * -AnchorPoint, 0), new(ContentSize * (Vector2.One - AnchorPoint), 0));
}
