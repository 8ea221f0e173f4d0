using System.Collections;
using DezoApp.Content;
using DezoApp.Project;
using DezoCore.AssetBundles;
using DezoPlatform;

namespace DezoApp.ContentDownloader;

/// <summary>
/// Knows of every content whether it is on the device, and fetches those that are asked for, one after the other, while there is a
/// network for it. Listeners may ask and cancel inside every call: what they cancel stays so.
/// </summary>
public abstract partial class AbstractContentDownloader : Component
{
    public const string NoInternetErrorMessage = "Internet is not reachable.";
    public const string LostInternetErrorMessage = AssetBundleAdaptorError.NoInternet;
    public const string DownloadViaWiFiOnlyKey = "DezoApp.Project.ProjectNavigator.DownloadViaWiFiOnly";
    public const float InternetConnectionCheckDelay = 0.5f;

    readonly DownloadQueue<ContentDownloadItem> m_DownloadQueue = new();
    readonly Dictionary<ContentInfo, ContentDownloadItem> m_DownloadItemsByContentInfo = new(ReferenceEqualityComparer.Instance);

    /// <summary>What is told of an error: the message, where the bundle comes from, and whose it is.</summary>
    public delegate void ErrorHandler(ContentDownloadError error, string message, string adaptorType, ContentDownloadItem item);

    public event ErrorHandler? OnDownloaderDownloadError;
    public event Action<ContentDownloadItem>? OnDownloaderDownloadCancel;
    public event Action<ContentDownloadItem>? OnDownloaderDownloadStart;

    /// <summary>Raised when a download has ended, with whether it has succeeded.</summary>
    public event Action<ContentDownloadItem, bool>? OnDownloaderDownloadFinish;

    /// <summary>Whether contents are downloaded over Wi-Fi only, as they are until the player chooses otherwise.</summary>
    public static bool DownloadViaWiFiOnly => Preferences.GetInt(DownloadViaWiFiOnlyKey, 1) == 1;

    /// <summary>Whether there is a network that may be used for downloads.</summary>
    public static bool IsInternetAvailable => InternetReachabilityYieldInstruction.FindObstacle() == ProjectNavigatorError.None;

    /// <summary>Why nothing can be fetched at the moment.</summary>
    static ContentDownloadError MissingNetwork => DownloadViaWiFiOnly ? ContentDownloadError.NoWifi : ContentDownloadError.NoInternet;

    /// <summary>The item that tells the state of a content. It is always the same one.</summary>
    public ContentDownloadItem GetContentDownloadItem(ContentInfo contentInfo)
    {
        if (!m_DownloadItemsByContentInfo.TryGetValue(contentInfo, out ContentDownloadItem? item))
            m_DownloadItemsByContentInfo[contentInfo] = item = new() { ContentDownloader = this, ContentInfo = contentInfo };
        return item;
    }

    public ContentDownloadItem[] GetContentDownloadItems(ContentInfo[] contentInfo) => Array.ConvertAll(contentInfo, GetContentDownloadItem);

    /// <summary>Has a content fetched, if its state is unknown so far. One that has failed has to be cancelled first.</summary>
    public void RequestDownload(ContentDownloadItem contentDownloadItem)
    {
        if (contentDownloadItem.State != ContentDownloadState.Unknown)
            return;
        if (!IsInternetAvailable)
        {
            contentDownloadItem.NotifyDownloadStateChange(ContentDownloadState.Error, MissingNetwork);
            return;
        }
        m_DownloadQueue.AddLast(contentDownloadItem);
        contentDownloadItem.NotifyDownloadStateChange(ContentDownloadState.Queued, ContentDownloadError.None);
    }

    /// <param name="forceReset">Whether the state of a content that is there is forgotten, too. It stays on the device.</param>
    public void CancelDownload(ContentDownloadItem contentDownloadItem, bool forceReset)
    {
        if (contentDownloadItem.State == ContentDownloadState.Complete && !forceReset)
            return;
        // What a refresh finds out later would be taken for the state of the next download.
        (contentDownloadItem.RefreshYieldInstruction, contentDownloadItem.DownloadYieldInstruction) = (null, null);
        m_DownloadQueue.Remove(contentDownloadItem);
        contentDownloadItem.NotifyDownloadStateChange(ContentDownloadState.Unknown, ContentDownloadError.None);
        Log.GuardEach(OnDownloaderDownloadCancel, listener => listener(contentDownloadItem));
    }

    /// <summary>Finds out which of the contents are on the device, one after the other.</summary>
    public void RequestRefresh(ContentDownloadItem[] contentDownloadItems) => StartRoutine(RefreshContent(contentDownloadItems));

    public void RequestRefresh(ContentDownloadItem contentDownloadItem) => Refresh(contentDownloadItem);

    public void CancelRefresh(ContentDownloadItem contentDownloadItem)
    {
        contentDownloadItem.RefreshYieldInstruction = null;
        if (contentDownloadItem.State == ContentDownloadState.Refreshing)
            contentDownloadItem.SetState(ContentDownloadState.Unknown, contentDownloadItem.Error);
    }

    public void NotifyAll(ContentDownloadState state, ContentDownloadError error)
    {
        foreach (ContentDownloadItem item in m_DownloadQueue.ToArray())
        {
            if (m_DownloadQueue.Items.Contains(item))
                item.NotifyDownloadStateChange(state, error);
        }
    }

    public void NotifyAndDequeueAll(ContentDownloadState state, ContentDownloadError error)
    {
        foreach (ContentDownloadItem item in m_DownloadQueue.ToArray())
        {
            if (m_DownloadQueue.Remove(item))
                item.NotifyDownloadStateChange(state, error);
        }
    }

    protected abstract AbstractDownloaderYieldInstruction CreateRefreshYieldInstruction(string resourceAssetBundleName, string sceneAssetBundleName);

    protected abstract AbstractDownloaderYieldInstruction CreateDownloadYieldInstruction(string resourceAssetBundleName, string sceneAssetBundleName);

    protected override void Wake() =>
        DownloadAssetBundleReference.CreateAdaptor = static name => AssetBundleMap.Instance.CreateAdaptor(name, downloadOnly: true, PlatformUtil.AppendVersion);

    protected override void Start() => StartRoutine(DownloadAll());

    protected override void Destroyed()
    {
        foreach (ContentDownloadItem item in m_DownloadItemsByContentInfo.Values)
            item.Dispose();
        StopAllRoutines();
    }

    IEnumerator RefreshContent(ContentDownloadItem[] items)
    {
        foreach (ContentDownloadItem item in items)
            yield return Refresh(item);
    }

    /// <summary>Finds out whether a content is on the device. If it is being fetched, or couldn't be, its state is only told again.</summary>
    Routine? Refresh(ContentDownloadItem item)
    {
        if (item.State is ContentDownloadState.Unknown or ContentDownloadState.Complete)
            return StartRoutine(RefreshContent(item));
        item.NotifyRefreshStateChange();
        return null;
    }

    IEnumerator RefreshContent(ContentDownloadItem item)
    {
        (string resources, string scenes) = (item.ContentInfo!.ResourceAssetBundleName, item.ContentInfo.SceneAssetBundleName);
        using AbstractDownloaderYieldInstruction refresh = CreateRefreshYieldInstruction(resources, scenes);
        item.RefreshYieldInstruction = refresh;
        item.NotifyDownloadStateChange(ContentDownloadState.Refreshing, ContentDownloadError.None);
        yield return refresh;
        if (refresh.IsDisposed)
            yield break;
        item.SetState(refresh.DownloadState, ContentDownloadError.None);
        if (refresh.DownloadState == ContentDownloadState.Complete)
            item.Hold(item.ResourceAssetBundle ?? DownloadAssetBundleReference.FindOrCreateReference(resources), item.SceneAssetBundle ?? DownloadAssetBundleReference.FindOrCreateReference(scenes));
        else
            item.ReleaseAssetBundles();
        item.RefreshYieldInstruction = null;
        item.NotifyRefreshStateChange();
    }
}
