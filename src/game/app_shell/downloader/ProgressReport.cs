namespace DezoApp.ContentDownloader;

/// <summary>How far a download is: a step for each bundle.</summary>
public sealed class ProgressReport : Project.ProgressReport;

public abstract class ProgressReportItem : Project.ProgressReportItem;

public sealed class LoadAssetBundleProgressReportItem(DownloadAssetBundleReference? assetBundleReference) : ProgressReportItem
{
    public DownloadAssetBundleReference? AssetBundleReference { get; } = assetBundleReference;

    /// <summary>How far the bundle is, from 0 to 1; -1 after a failure.</summary>
    public override float Progress => AssetBundleReference?.progress ?? 0;
}
