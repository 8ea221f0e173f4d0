namespace DezoCore.AssetBundles;

/// <summary>Where a bundle comes from. The numbers are stored.</summary>
public enum AssetBundleAdaptorType
{
    Unknown = 0,
    StreamingAssets = 1,
    OnDemandResources = 2,
    HostedAssetBundle = 3,
    CloudContentDelivery = 4,
    PlayAssetDelivery = 5,
}

public static class AssetBundleAdaptorTypeExtensions
{
    public static bool IsLocal(this AssetBundleAdaptorType type) => type == AssetBundleAdaptorType.StreamingAssets;

    public static bool IsRemote(this AssetBundleAdaptorType type) =>
        type is AssetBundleAdaptorType.OnDemandResources or AssetBundleAdaptorType.HostedAssetBundle or AssetBundleAdaptorType.CloudContentDelivery;
}
