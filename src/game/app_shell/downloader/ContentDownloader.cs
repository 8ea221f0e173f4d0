namespace DezoApp.ContentDownloader;

/// <summary>The service that really downloads.</summary>
public sealed class ContentDownloader : AbstractContentDownloader
{
    /// <summary>The only downloader, made on first use. None once the game has begun to quit without one.</summary>
    public static AbstractContentDownloader? Instance => Persistent<ContentDownloader>.Instance;

    protected override AbstractDownloaderYieldInstruction CreateRefreshYieldInstruction(string resourceAssetBundleName, string sceneAssetBundleName) =>
        new RefreshYieldInstruction(this, resourceAssetBundleName, sceneAssetBundleName);

    protected override AbstractDownloaderYieldInstruction CreateDownloadYieldInstruction(string resourceAssetBundleName, string sceneAssetBundleName) =>
        new DownloadYieldInstruction(this, resourceAssetBundleName, sceneAssetBundleName);
}
