namespace DezoCore.AssetBundles;

/// <summary>Tells whether a bundle that comes from elsewhere is on the device already, in the version that is wanted.</summary>
public static class AssetBundleCache
{
    public static bool IsAssetBundleCached(string assetBundleName) => IsAssetBundleCached(assetBundleName, AssetBundleMap.Instance.GetAssetBundleHash(assetBundleName));

    public static bool IsAssetBundleCached(AssetBundleMetadata assetBundleMetaData) => IsAssetBundleCached(assetBundleMetaData.Name, assetBundleMetaData.Hash);

    public static bool IsAssetBundleCached(string assetBundleName, UInt128 hash) => hash != 0 && BundleCache.Find(assetBundleName, hash) is not null;
}
