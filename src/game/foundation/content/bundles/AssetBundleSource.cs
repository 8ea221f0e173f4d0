using System.Collections;

namespace DezoCore.AssetBundles;

/// <summary>A source that brings in its bundle by a routine.</summary>
public abstract class AssetBundleSource : RoutineLoad, IAssetBundleAdaptor
{
    protected AssetBundleSource(string? assetBundleName) => this.assetBundleName = assetBundleName;

    public Bundle? assetBundle { get; protected set; }
    public string? assetBundleName { get; private set; }
    public float progress { get; protected set; }
    public virtual bool canSkipLowDiskSpaceCheck => true;

    public virtual void Dispose()
    {
        Stop();
        assetBundle = null;
        assetBundleName = null;
        error = null;
    }

    /// <summary>Returns the name, or throws without one, for sources that can't even begin then.</summary>
    protected static string Required(string? assetBundleName) =>
        string.IsNullOrEmpty(assetBundleName) ? throw new ArgumentNullException(nameof(assetBundleName)) : assetBundleName;

    protected void Begin(IEnumerator steps) => Begin(AssetBundleLoader.Instance, steps);

    protected override void Ended() => progress = string.IsNullOrEmpty(error) ? 1 : -1;
}
