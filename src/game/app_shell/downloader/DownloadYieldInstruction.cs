using System.Collections;
using DezoCore.AssetBundles;

namespace DezoApp.ContentDownloader;

/// <summary>Fetches the resources of a content, then its scenes.</summary>
public sealed class DownloadYieldInstruction : AbstractDownloaderYieldInstruction
{
    public DownloadYieldInstruction(Component? host, string resourceAssetBundleName, string sceneAssetBundleName) =>
        Begin(host, Download(resourceAssetBundleName, sceneAssetBundleName));

    /// <summary>
    /// The kind of error behind a message. Whoever fetches a bundle may not know that the network is the reason, so that is looked at, too.
    /// </summary>
    public static ContentDownloadError GetContentDownloadErrorFromString(string? errorString)
    {
        if (errorString == LowDiskSpaceAssetBundleAdaptor.LowDiskSpaceError)
            return ContentDownloadError.RunOutOfDiskSpace;
        if (errorString != AbstractContentDownloader.LostInternetErrorMessage && AbstractContentDownloader.IsInternetAvailable)
            return ContentDownloadError.UnknownError;
        return AbstractContentDownloader.DownloadViaWiFiOnly ? ContentDownloadError.LostWifi : ContentDownloadError.LostInternet;
    }

    IEnumerator Download(string resourceAssetBundleName, string sceneAssetBundleName)
    {
        ProgressReport.Reset();
        ProgressReport.Count = 2;
        ResourceAssetBundle = Fetch(0, resourceAssetBundleName);
        yield return ResourceAssetBundle;
        if (HasFailed(ResourceAssetBundle, resourceAssetBundleName))
            yield break;
        SceneAssetBundle = Fetch(1, sceneAssetBundleName);
        yield return SceneAssetBundle;
        if (!HasFailed(SceneAssetBundle, sceneAssetBundleName))
            Complete();
    }

    DownloadAssetBundleReference Fetch(int step, string name)
    {
        DebugContext.DezoApp.Info($"ContentDownloader-> Finding or creating reference to asset bundle: {name}");
        DownloadAssetBundleReference reference = DownloadAssetBundleReference.FindOrCreateReference(name);
        reference.Retain();
        (ProgressReport.Index, ProgressReport.Item) = (step, new LoadAssetBundleProgressReportItem(reference));
        return reference;
    }

    /// <summary>
    /// Whether a bundle couldn't be fetched. That ends the whole download, with the reason. What it holds is let go when it is disposed.
    /// </summary>
    bool HasFailed(DownloadAssetBundleReference reference, string name)
    {
        DebugContext.DezoApp.Info($"ContentDownloader-> Completed finding or creating reference to asset bundle: {name}");
        if (reference.error is not { Length: > 0 } message)
            return false;
        DebugContext.DezoApp.Error(message);
        DownloadError = GetContentDownloadErrorFromString(message);
        (DownloadErrorAdaptorType, DownloadErrorMessage) = (AssetBundleMap.Instance.GetAdaptorType(name).ToString(), message);
        Complete();
        return true;
    }
}
