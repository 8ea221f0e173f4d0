using System.Collections;
using DezoApp.Project;

namespace DezoApp.ContentDownloader;

/// <summary>Finds out which contents are on the device, soon after the game has begun.</summary>
public static class RefreshAllContent
{
    /// <summary>Has all contents looked up a few seconds later. A step of the game's beginning.</summary>
    public static void OnRefreshAllContent()
    {
        if (ContentDownloader.Instance is { } downloader)
            downloader.StartRoutine(RefreshAllContentAfterDelay(5));
    }

    static IEnumerator RefreshAllContentAfterDelay(float delay)
    {
        yield return Wait.Seconds(delay);
        if (ProjectInfo.Instance is { ContentInfo: { } contents } && ContentDownloader.Instance is { } downloader)
            downloader.RequestRefresh(downloader.GetContentDownloadItems(contents));
    }
}
