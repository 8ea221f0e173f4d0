namespace DezoCore.AssetBundles;

/// <summary>Where hosted bundles are. As delivered both addresses are empty, and nothing is asked for.</summary>
public sealed partial class HostedAssetBundlePrefs_Generated : DataAsset
{
    static readonly PerSession<HostedAssetBundlePrefs_Generated?> s_Instance = new();

    /// <exception cref="InvalidOperationException">The build has none.</exception>
    public static HostedAssetBundlePrefs_Generated Instance =>
        s_Instance.Value = s_Instance.Value.OrNull() ?? NamedResources.Load<HostedAssetBundlePrefs_Generated>(nameof(HostedAssetBundlePrefs_Generated))
            ?? throw new InvalidOperationException($"Could not load {nameof(HostedAssetBundlePrefs_Generated)}.");

    /// <summary>The content server, when the configuration service names none.</summary>
    [SceneData] public string DefaultHost { get; internal set; } = "";

    /// <summary>The configuration service, which knows the content server.</summary>
    [SceneData] public string HostProviderUrl { get; internal set; } = "";
}
