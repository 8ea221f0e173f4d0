namespace DezoUtils.Paths;

/// <summary>A line through points of the plane, with the direction in which it leaves each and how far along it they lie.</summary>
public sealed partial class PathData : DataAsset
{
    [SceneData] public Vector2[] Vertices { get; set; } = [];
    [SceneData] public Vector2[] Tangents { get; set; } = [];

    /// <summary>How far along the line the points lie, in ascending order.</summary>
    [SceneData] public float[] Distances { get; set; } = [];

    public float Length => Distances.Length > 0 ? Distances[^1] : 0;
}
