using DezoCore.AssetBundles;
using Packer;

namespace Content.App;

/// <summary>Where hosted bundles are. No address is set, so the game asks nobody.</summary>
sealed class HostedBundles : IContent
{
    public void AddTo(Workbench bench) =>
        bench.Data($"content/app/{AssetPath.NamedFolder}/{nameof(HostedAssetBundlePrefs_Generated)}.asset", static () => Author.Data<HostedAssetBundlePrefs_Generated>());
}
