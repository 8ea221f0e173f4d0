using System.Collections;

namespace DezoCore.AssetBundles;

/// <summary>A source that does its work in a routine.</summary>
public abstract class AssetBundleSource : RoutineLoad, IAssetBundleAdaptor
{
    protected AssetBundleSource(string assetBundleName)
    {
        if (string.IsNullOrEmpty(assetBundleName))
            throw new ArgumentNullException(nameof(assetBundleName));
        this.assetBundleName = assetBundleName;
    }

    public Bundle? assetBundle { get; protected set; }
    public string? assetBundleName { get; private set; }
    public float progress { get; protected set; }
    public virtual bool canSkipLowDiskSpaceCheck => true;

    public virtual void Dispose()
    {
        Stop();
        (assetBundle, assetBundleName, error) = (null, null, null);
    }

    protected void Begin(IEnumerator steps) => Begin(AssetBundleLoader.Instance, steps);

    protected override void Ended() => progress = string.IsNullOrEmpty(error) ? 1 : -1;
}
