namespace DezoCore.AssetBundles;

/// <summary>Options of authoring tools, which can play without bundles. The game can't, so setting these changes nothing.</summary>
public static class AssetBundleOptions
{
    public static bool UseAssetBundlesInEditor { get => true; set { } }
    public static bool UseAssetDatabaseInEditor { get => false; set { } }
}
