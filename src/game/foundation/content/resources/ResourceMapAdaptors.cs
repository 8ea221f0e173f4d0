namespace DezoCore.Resources;

/// <summary>Tells where assets lie, by the map that was packed with the content.</summary>
public static class ResourceMapPlayerAdaptor
{
    public static bool Contains(string guid) => ResourceMap.Instance.HasValueForGuid(guid);
    public static string? GetAssetBundleName(string guid) => ResourceMap.Instance.ValueForGuid(guid).AssetBundleName;
    public static string? GetAssetPath(string guid) => ResourceMap.Instance.ValueForGuid(guid).AssetPath;
    public static string? GetResourcePath(string guid) => ResourceMap.Instance.ValueForGuid(guid).ResourcePath;
    public static ResourceReference GetResourceReference(string assetPath) => new() { Guid = ResourceMap.Instance.ValueForAssetPath(assetPath).Guid };
}

/// <summary>Stands for the assets of an authoring tool, which the game can't ask.</summary>
public static class ResourceMapEditorAdaptor
{
    public static bool Contains(string guid) => throw new InvalidOperationException();
    public static string? GetAssetBundleName(string guid) => throw new InvalidOperationException();
    public static string? GetAssetPath(string guid) => throw new InvalidOperationException();
    public static string? GetResourcePath(string guid) => throw new InvalidOperationException();
    public static ResourceReference GetResourceReference(string assetPath) => throw new InvalidOperationException();
}
