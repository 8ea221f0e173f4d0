/*
 * Plays a download and a refresh with timers alone: the bundle names it is given go unused and
 * nothing is fetched. The two factory methods hand the current settings to a new instruction,
 * whose constructor starts its routine through Begin. Each routine sets its outcome and then calls
 * Complete.
 */
using System.Collections;

namespace DezoApp.ContentDownloader;

/// <summary>Pretends to download, for whoever works on pages that show it.</summary>
public sealed class MockContentDownloader : AbstractContentDownloader
{
    /// <summary>The only downloader of this kind, made on first use. None once the game has begun to quit without one.</summary>
    public static AbstractContentDownloader? Instance => Persistent<MockContentDownloader>.Instance;

    /// <summary>Whether a host that can take either downloader takes this one.</summary>
    public bool UseMockDownloader { get; set; }

    /// <summary>How every download ends.</summary>
    public ContentDownloadError MockError { get; set; }

    public float MockDownloadTime { get; set; } = 2;
    /// <summary>
    /// Read when an instruction is created, so a change only affects the next refresh.
    /// </summary>
    public float MockQueuedTime { get; set; } = 2;

    protected override AbstractDownloaderYieldInstruction CreateRefreshYieldInstruction(string resourceAssetBundleName, string sceneAssetBundleName) =>
        new MockRefreshYieldInstruction(this, MockQueuedTime);

    protected override AbstractDownloaderYieldInstruction CreateDownloadYieldInstruction(string resourceAssetBundleName, string sceneAssetBundleName) =>
        new MockDownloadYieldInstruction(this, MockDownloadTime, MockError);
}

public sealed class MockDownloadYieldInstruction : AbstractDownloaderYieldInstruction
{
    public MockDownloadYieldInstruction(Component? host, float mockDownloadTime, ContentDownloadError mockError) => Begin(host, Download(mockDownloadTime, mockError));

    IEnumerator Download(float time, ContentDownloadError error)
    {
        // Set before the loop, which any error but None skips: a failing download completes
        // without waiting and its step stays at 0.
        DownloadError = error;
        MockProgressReport step = new();
        ProgressReport.Index = 0;
        ProgressReport.Count = 1;
        ProgressReport.Item = step;
        for (float elapsed = 0; error == ContentDownloadError.None && elapsed < time; elapsed += Clock.Delta)
        {
            // With a time of 2, half a second gives 0.25. A time of 0 never gets here, so nothing
            // is divided by zero.
            step.UpdateProgress(Math.Clamp(elapsed / time, 0, 1));
            yield return null;
        }
        Complete();
    }
}

public sealed class MockRefreshYieldInstruction : AbstractDownloaderYieldInstruction
{
    public MockRefreshYieldInstruction(Component? host, float mockRefreshTime) => Begin(host, RefreshDownload(mockRefreshTime));

    IEnumerator RefreshDownload(float time)
    {
        yield return Wait.Seconds(time);
        // The outcome is the same after each wait: this refresh doesn't report a content as
        // present.
        DownloadState = ContentDownloadState.Unknown;
        Complete();
    }
}

public sealed class MockProgressReport : ProgressReportItem
{
    float m_Progress;

    public override float Progress => m_Progress;

    public void UpdateProgress(float progress) => m_Progress = progress;
}
