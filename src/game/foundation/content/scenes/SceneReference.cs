namespace DezoCore.Scenes;

/// <summary>A scene by the GUID of its asset. Equal GUIDs are the same scene; the default names none, so it lies nowhere.</summary>
[SceneData]
public partial record struct SceneReference(string? Guid)
{
    public readonly string? AssetBundleName => Guid is null ? null : SceneMapPlayerAdaptor.GetAssetBundleName(Guid);
    public readonly string? AssetPath => Guid is null ? null : SceneMapPlayerAdaptor.GetAssetPath(Guid);

    /// <summary>The path by which the scene is loaded.</summary>
    public readonly string? ScenePath => Guid is null ? null : SceneMapPlayerAdaptor.GetScenePath(Guid);
}
