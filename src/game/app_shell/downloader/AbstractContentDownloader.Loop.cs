using System.Collections;
using DezoApp.Project;

namespace DezoApp.ContentDownloader;

// One download after the other, as long as the service lives.
partial class AbstractContentDownloader
{
    const float LongestPause = 60;

    /// <summary>The error of the last download, or of the wait for a network.</summary>
    ContentDownloadError m_DownloadError;

    /// <summary>How long to wait before the next try after a lost connection, in seconds. It grows with each, so that a server in trouble isn't asked all the time.</summary>
    float m_Pause = InternetConnectionCheckDelay;

    IEnumerator DownloadAll()
    {
        while (true)
        {
            yield return Wait.While(() => m_DownloadQueue.IsEmpty);
            m_DownloadError = ContentDownloadError.None;
            yield return WaitForInternetConnection(InternetConnectionCheckDelay);
            while (m_DownloadQueue.RemoveFirst() is { } item)
            {
                m_DownloadError = ContentDownloadError.None;
                yield return StartRoutine(DownloadContent(item));
                if (m_DownloadError.IsLostConnection())
                    yield return TryAgainLater(item);
                else
                    m_Pause = InternetConnectionCheckDelay;
                if (m_DownloadError == ContentDownloadError.RunOutOfDiskSpace)
                    NotifyAndDequeueAll(ContentDownloadState.Error, m_DownloadError);
            }
            yield return null;
        }
    }

    IEnumerator TryAgainLater(ContentDownloadItem item)
    {
        // Whoever has heard of the error may have cancelled it.
        if (item.State == ContentDownloadState.Error)
        {
            m_DownloadQueue.AddFirst(item);
            item.NotifyDownloadStateChange(ContentDownloadState.Queued, ContentDownloadError.None);
        }
        float end = Clock.Now + m_Pause;
        // Once it is cancelled, the others needn't wait for it.
        yield return Wait.While(() => Clock.Now < end && m_DownloadQueue.GetFirst() == item);
        m_Pause = Math.Min(m_Pause * 2, LongestPause);
        yield return WaitForInternetConnection(InternetConnectionCheckDelay);
    }

    /// <summary>Waits for a network, unless nothing is left to download. Being without one is told once, however long it lasts.</summary>
    IEnumerator WaitForInternetConnection(float delay)
    {
        while (!m_DownloadQueue.IsEmpty)
        {
            using InternetReachabilityYieldInstruction test = new(this);
            yield return test;
            if (m_DownloadQueue.IsEmpty || test.IsInternetReachable)
                yield break;
            if (m_DownloadError == ContentDownloadError.None)
                TellOfMissingNetwork();
            yield return Wait.Seconds(delay);
        }
    }

    void TellOfMissingNetwork()
    {
        m_DownloadError = MissingNetwork;
        NotifyAll(ContentDownloadState.Error, m_DownloadError);
        NotifyAll(ContentDownloadState.Queued, ContentDownloadError.None);
        if (m_DownloadQueue.GetFirst() is { } first)
            Log.GuardEach(OnDownloaderDownloadError, listener => listener(m_DownloadError, NoInternetErrorMessage, "", first));
    }

    IEnumerator DownloadContent(ContentDownloadItem item)
    {
        Log.GuardEach(OnDownloaderDownloadStart, listener => listener(item));
        if (item.State != ContentDownloadState.Queued || m_DownloadQueue.Items.Contains(item))
        {
            // Cancelled by a listener, and perhaps asked for anew.
            Finish(item, false);
            yield break;
        }
        item.DownloadYieldInstruction = null;
        using AbstractDownloaderYieldInstruction download = CreateDownloadYieldInstruction(item.ContentInfo!.ResourceAssetBundleName, item.ContentInfo.SceneAssetBundleName);
        item.DownloadYieldInstruction = download;
        item.NotifyDownloadStateChange(ContentDownloadState.Downloading, ContentDownloadError.None);
        yield return download;
        if (download.IsDisposed)
        {
            Finish(item, false);
            yield break;
        }
        ContentDownloadError error = download.DownloadError;
        if (error == ContentDownloadError.None && download is { ResourceAssetBundle: { } resources, SceneAssetBundle: { } scenes })
            item.Hold(resources, scenes);
        item.DownloadYieldInstruction = null;
        m_DownloadError = error;
        if (error == ContentDownloadError.None)
            item.NotifyDownloadStateChange(ContentDownloadState.Complete, error);
        else
        {
            item.NotifyDownloadStateChange(ContentDownloadState.Error, error);
            Log.GuardEach(OnDownloaderDownloadError, listener => listener(error, download.DownloadErrorMessage, download.DownloadErrorAdaptorType, item));
        }
        Finish(item, error == ContentDownloadError.None);
    }

    void Finish(ContentDownloadItem item, bool succeeded) => Log.GuardEach(OnDownloaderDownloadFinish, listener => listener(item, succeeded));
}
