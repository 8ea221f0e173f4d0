using DezoCore.AssetBundles;

namespace DezoApp.ContentDownloader;

/// <summary>A bundle that is fetched, or known to be there. Several contents can need the same one: it comes once.</summary>
public sealed class DownloadAssetBundleReference : SharedAssetBundle<DownloadAssetBundleReference>
{
    DownloadAssetBundleReference(string name) : base(name) { }

    public static DownloadAssetBundleReference FindOrCreateReference(string assetBundleName) => FindOrCreate(assetBundleName, static name => new(name));
}
