/*
 * Names the states and errors that downloads report, and sorts the errors for statistics and for
 * trying again.
 */
namespace DezoApp.ContentDownloader;

/// <summary>
/// A new item starts as Unknown, the zero value and the only state from which RequestDownload goes
/// on.
/// </summary>
public enum ContentDownloadState { Unknown = 0, Refreshing = 1, Queued = 2, Downloading = 3, Complete = 4, Error = 5 }

public enum ContentDownloadError
{
    None = 0,
    InsufficientDiskSpace = 1,
    /// <summary>
    /// The download loop then empties the whole queue, passing this error to each waiting item.
    /// </summary>
    RunOutOfDiskSpace = 2,
    NoInternet = 3,
    NoWifi = 4,
    /// <summary>
    /// Puts the item back at the front, after pauses that double from 0.5 up to 60 seconds.
    /// </summary>
    LostInternet = 5,
    LostWifi = 6,
    UnknownError = 7,
}

public static class ContentDownloadErrorExtensions
{
    /// <summary>What statistics call the error.</summary>
    public static string ToAnalyticsError(this ContentDownloadError error) => error switch
    {
        ContentDownloadError.None => "None",
        ContentDownloadError.InsufficientDiskSpace or ContentDownloadError.RunOutOfDiskSpace => "LowDiskSpace",
        ContentDownloadError.NoInternet or ContentDownloadError.LostInternet => "OdrErrorNoInternet",
        ContentDownloadError.NoWifi or ContentDownloadError.LostWifi => "OdrErrorNoWiFi",
        _ => "OdrErrorUnknown",
    };

    /// <summary>Whether the connection broke off: the same download can go well a little later.</summary>
    internal static bool IsLostConnection(this ContentDownloadError error) => error is ContentDownloadError.LostInternet or ContentDownloadError.LostWifi;
}
