using DezoCore.AssetBundles;
using DezoCore.Scenes;
using DezoNavigation;

namespace DezoApp.Project;

/// <summary>How far a navigation is: some steps, one of which runs. While none runs, count and index are -1.</summary>
public class ProgressReport
{
    public int Count { get; set; } = -1;
    public int Index { get; set; } = -1;

    /// <summary>Knows how far the running step is.</summary>
    public ProgressReportItem? Item { get; set; }

    /// <summary>How far the whole navigation is, from 0 to 1. A step that has failed adds nothing.</summary>
    public float TotalProgress => Count <= 0 || Index < 0
        ? 0
        : Math.Clamp((float)Index / Count, 0, 1) + Math.Clamp((Item?.Progress ?? 0) / Count, 0, 1);

    public void Reset()
    {
        Count = -1;
        Index = -1;
        Item = null;
    }
}

public abstract class ProgressReportItem
{
    /// <summary>How far the step is, from 0 to 1.</summary>
    public abstract float Progress { get; }
}

public sealed class LoadAssetBundleProgressReportItem(AssetBundleReference? assetBundleReference) : ProgressReportItem
{
    public AssetBundleReference? AssetBundleReference { get; } = assetBundleReference;

    /// <summary>How far the bundle is, from 0 to 1; -1 after a failure.</summary>
    public override float Progress => AssetBundleReference?.progress ?? 0;
}

public sealed class LoadSceneProgressReportItem(SceneReference sceneReference) : ProgressReportItem
{
    public SceneReference SceneReference { get; } = sceneReference;

    public override float Progress => string.IsNullOrEmpty(SceneReference.Guid) ? 0 : SceneNavigator.Instance?.SceneLoadProgress(SceneReference) ?? 0;
}
