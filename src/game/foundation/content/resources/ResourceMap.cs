namespace DezoCore.Resources;

public enum ResourceMapMode { Editor = 0, Player = 1 }

/// <summary>Where an asset lies: in a bundle, or among the named resources of the app.</summary>
[SceneData]
public partial record struct ResourceMapValue(string? AssetPath, string? Guid, string? AssetBundleName, string? ResourcePath) : IContentMapValue;

/// <summary>The folders whose assets are named resources.</summary>
public static class ResourceFolderName
{
    public const string Custom = "_Resources_";
}

/// <summary>Every asset that can be asked for by its GUID, except scenes.</summary>
public sealed partial class ResourceMap : ContentMap<ResourceMapValue>
{
    public static ResourceMap Instance => NamedResources.Load<ResourceMap>(nameof(ResourceMap)) ?? throw new InvalidOperationException("Could not load resource map.");

    /// <summary>Always <see cref="ResourceMapMode.Player"/>. Only an authoring tool has the other one.</summary>
    public static ResourceMapMode Mode
    {
        get => ResourceMapMode.Player;
        set => throw new InvalidOperationException();
    }

    [SceneData] public override ResourceMapValue[] Values { get; internal set; } = [];

    public static bool Contains(string guid) => ResourceMapPlayerAdaptor.Contains(guid);

    // For an asset that the map lacks, each of these is null.
    public static string? GetAssetBundleName(string guid) => ResourceMapPlayerAdaptor.GetAssetBundleName(guid);
    public static string? GetAssetPath(string guid) => ResourceMapPlayerAdaptor.GetAssetPath(guid);
    public static string? GetResourcePath(string guid) => ResourceMapPlayerAdaptor.GetResourcePath(guid);

    /// <summary>Makes a new reference to the asset at that path, without a GUID for one that the map lacks.</summary>
    public static ResourceReference GetResourceReference(string assetPath) => ResourceMapPlayerAdaptor.GetResourceReference(assetPath);

    public static bool IsResourcePath(string? path) => IsCustomResourcePath(path) || HasFolder(path, AssetPath.NamedFolder);

    public static bool IsCustomResourcePath(string? path) => HasFolder(path, ResourceFolderName.Custom);

    static bool HasFolder(string? path, string name) => path is not null && path.Contains($"/{name}/", StringComparison.Ordinal);
}
