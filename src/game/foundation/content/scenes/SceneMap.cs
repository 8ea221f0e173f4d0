namespace DezoCore.Scenes;

public enum SceneMapMode { Editor = 0, Player = 1 }

/// <summary>Where a scene lies. Without a bundle it comes with the app.</summary>
[SceneData]
public partial record struct SceneMapValue(string? AssetPath, string? Guid, string? AssetBundleName) : IContentMapValue;

/// <summary>Every scene that can be loaded.</summary>
public sealed partial class SceneMap : ContentMap<SceneMapValue>
{
    public static SceneMap Instance => NamedResources.Load<SceneMap>(nameof(SceneMap)) ?? throw new InvalidOperationException("Could not load scene map.");

    /// <summary>Always <see cref="SceneMapMode.Player"/>. Only an authoring tool has the other one.</summary>
    public static SceneMapMode Mode
    {
        get => SceneMapMode.Player;
        set => throw new InvalidOperationException();
    }

    [SceneData] public override SceneMapValue[] Values { get; internal set; } = [];

    /// <summary>
    /// The path by which a scene is loaded: "content/scenes/Intro.scene" becomes "scenes/Intro"; a file without a folder has an empty scene
    /// path.
    /// </summary>
    public static string? AssetPathToScenePath(string? assetPath) =>
        string.IsNullOrEmpty(assetPath) ? null : assetPath.Contains('/') ? AssetPath.ToScenePath(assetPath) : "";

    public static bool Contains(string guid) => SceneMapPlayerAdaptor.Contains(guid);

    // For a scene that the map lacks, each of these is null.
    public static string? GetAssetBundleName(string guid) => SceneMapPlayerAdaptor.GetAssetBundleName(guid);
    public static string? GetAssetPath(string guid) => SceneMapPlayerAdaptor.GetAssetPath(guid);
    public static string? GetScenePath(string guid) => SceneMapPlayerAdaptor.GetScenePath(guid);

    /// <summary>The reference to the scene at that path, without a GUID for one that the map lacks.</summary>
    public static SceneReference GetSceneReference(string assetPath) => SceneMapPlayerAdaptor.GetSceneReference(assetPath);
}
