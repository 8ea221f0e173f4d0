using System.Collections;

namespace DezoCore.AssetBundles;

/// <summary>Stands for stores that keep bundles until a game asks for them. Those that this game is made for don't, so it always fails.</summary>
public sealed class OnDemandResourcesAdaptor : AssetBundleSource
{
    public OnDemandResourcesAdaptor(string assetBundleName, bool downloadOnly, Func<string, string>? getAssetTagFunc) : base(Required(assetBundleName)) => Begin(Refuse());

    public override void Dispose()
    {
        Log.Info($"{nameof(OnDemandResourcesAdaptor)}.{nameof(Dispose)}()");
        base.Dispose();
    }

    IEnumerator Refuse()
    {
        error = $"OnDemandResources is not available on the current platform: {DeviceProfile.Current.Platform}";
        yield break;
    }
}
