using DezoApp.Content;

namespace DezoApp.ContentDownloader;

public delegate void ContentDownloadItemCallback(ContentDownloadItem contentDownloadItem);

/// <summary>Says of one content whether it is on the device, and how far it is on its way there.</summary>
public sealed class ContentDownloadItem : IDisposable
{
    bool m_IsRefreshed;

    /// <summary>Raised when it is known whether the content is on the device.</summary>
    public event ContentDownloadItemCallback? OnRefreshStateChange;

    public event ContentDownloadItemCallback? OnDownloadStateChange;

    /// <summary>Where in the game the download was asked for, in the words of whoever did.</summary>
    public string DownloadContext { get; set; } = "";

    public AbstractContentDownloader? ContentDownloader { get; internal set; }
    public ContentInfo? ContentInfo { get; internal set; }
    public ContentDownloadState State { get; private set; }
    public ContentDownloadError Error { get; private set; }

    // What runs for it. Another one, or none, ends the one before.
    public AbstractDownloaderYieldInstruction? RefreshYieldInstruction { get; internal set => Replace(ref field, value); }
    public AbstractDownloaderYieldInstruction? DownloadYieldInstruction { get; internal set => Replace(ref field, value); }

    // Each is held once, as long as the bundle is known to be there.
    public DownloadAssetBundleReference? ResourceAssetBundle { get; private set; }
    public DownloadAssetBundleReference? SceneAssetBundle { get; private set; }

    public float DownloadProgress => DownloadYieldInstruction?.ProgressReport.TotalProgress ?? (State == ContentDownloadState.Complete ? 1 : 0);

    string Name => ContentInfo?.SubmoduleName ?? "Unknown";

    public void RequestDownload(string downloadContext)
    {
        if (ContentDownloader is null)
            return;
        DownloadContext = downloadContext;
        ContentDownloader.RequestDownload(this);
    }

    public void CancelDownload(bool forceReset) => ContentDownloader?.CancelDownload(this, forceReset);

    /// <summary>Finds out whether the content is on the device. It is looked up once; from then on, whoever asks is told again.</summary>
    public void RequestRefresh()
    {
        if (ContentDownloader is null)
            return;
        if (m_IsRefreshed)
            NotifyRefreshStateChange();
        else
            ContentDownloader.RequestRefresh(this);
    }

    public void CancelRefresh() => ContentDownloader?.CancelRefresh(this);

    public void Dispose()
    {
        (RefreshYieldInstruction, DownloadYieldInstruction) = (null, null);
        ReleaseAssetBundles();
    }

    public void ReleaseAssetBundles()
    {
        ResourceAssetBundle?.Release();
        SceneAssetBundle?.Release();
        (ResourceAssetBundle, SceneAssetBundle) = (null, null);
    }

    public void NotifyDownloadStateChange(ContentDownloadState state, ContentDownloadError error)
    {
        if (state == State && error == Error)
            return;
        Log.Info($"ContentDownloader->State changed for {Name} : State = {state}, Error = {error}");
        SetState(state, error);
        Log.GuardEach(OnDownloadStateChange, listener => listener(this));
    }

    public void NotifyRefreshStateChange()
    {
        m_IsRefreshed = true;
        Log.Info($"ContentDownloader->State Refreshed for {Name} : State = {State}, Error = {Error}");
        Log.GuardEach(OnRefreshStateChange, listener => listener(this));
    }

    /// <summary>Sets the state without a word to anybody.</summary>
    internal void SetState(ContentDownloadState state, ContentDownloadError error) => (State, Error) = (state, error);

    /// <summary>Holds these two bundles instead of those from before.</summary>
    internal void Hold(DownloadAssetBundleReference resources, DownloadAssetBundleReference scenes)
    {
        resources.Retain();
        scenes.Retain();
        ReleaseAssetBundles();
        (ResourceAssetBundle, SceneAssetBundle) = (resources, scenes);
    }

    static void Replace(ref AbstractDownloaderYieldInstruction? held, AbstractDownloaderYieldInstruction? next)
    {
        AbstractDownloaderYieldInstruction? previous = held;
        held = next;
        if (previous != next)
            previous?.Dispose();
    }
}
