using System.Collections;

namespace DezoCore.AssetBundles;

/// <summary>Downloads a bundle from the server that the configuration service names.</summary>
public sealed class HostedAssetBundleAdaptor(AssetBundleMetadata metadata, bool downloadOnly) : DownloadedBundleSource("HAB", metadata, downloadOnly)
{
    static readonly PerSession<HostedAssetBundleHostProvider?> s_HostProvider = new();

    /// <summary>What the log calls the cache. Whoever searches a log for it looks for this spelling.</summary>
    protected override string CacheName => "cash";

    /// <summary>The question that finds the server. All downloads share one, as long as its answer holds.</summary>
    public static HostedAssetBundleHostProvider GetHostProvider(Component host)
    {
        if (s_HostProvider.Value is { HasExpiredData: true })
            s_HostProvider.Value = null;
        return s_HostProvider.Value ??= new(host, HostedAssetBundleHostProvider.GetRequestUrl(HostedAssetBundlePrefs_Generated.Instance.HostProviderUrl));
    }

    protected override IEnumerator FindHost(Action<string?> found)
    {
        HostedAssetBundleHostProvider provider = GetHostProvider(AssetBundleLoader.Instance!);
        yield return provider;
        found(provider is { State: HostProviderState.Complete, HostName.Length: > 0 } ? provider.HostName : HostedAssetBundlePrefs_Generated.Instance.DefaultHost);
    }
}
