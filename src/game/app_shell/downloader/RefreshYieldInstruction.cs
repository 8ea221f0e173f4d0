using System.Collections;
using DezoApp.Project;
using DezoCore.AssetBundles;

namespace DezoApp.ContentDownloader;

/// <summary>Finds out whether both bundles of a content are on the device. Nothing is fetched.</summary>
public sealed class RefreshYieldInstruction : AbstractDownloaderYieldInstruction
{
    public RefreshYieldInstruction(Component? host, string resourceAssetBundleName, string sceneAssetBundleName) =>
        Begin(host, RefreshDownload(host, resourceAssetBundleName, sceneAssetBundleName));

    IEnumerator RefreshDownload(Component? host, string resourceAssetBundleName, string sceneAssetBundleName)
    {
        string[] names = [resourceAssetBundleName, sceneAssetBundleName];
        AssetBundleAdaptorType[] types = [.. names.Select(AssetBundleMap.Instance.GetAdaptorType)];
        bool isAvailable = !names.Zip(types).Any(static bundle => IsElsewhere(bundle.First, bundle.Second));
        if (isAvailable && types.Contains(AssetBundleAdaptorType.OnDemandResources))
        {
            DebugContext.DezoApp.Info("ContentDownloader-> Querying For Content Resource Availability.");
            using ResourceQueryYieldInstruction query = new(host, names);
            yield return query;
            isAvailable = query.IsResourceAvailable;
        }
        DownloadState = isAvailable ? ContentDownloadState.Complete : ContentDownloadState.Unknown;
        Complete();
    }

    /// <summary>Whether a bundle counts as missing on the device. A hosted one always does: which version is wanted is only known once its host has been asked.</summary>
    static bool IsElsewhere(string name, AssetBundleAdaptorType type) =>
        type == AssetBundleAdaptorType.HostedAssetBundle || type == AssetBundleAdaptorType.CloudContentDelivery && !AssetBundleCache.IsAssetBundleCached(name);
}
