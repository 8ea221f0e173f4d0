/*
 * Init registers the lookup through which cloud downloads find their options, so it has to run
 * before the first of them asks for an address.
 */
using DezoCore.AssetBundles;
using DezoPlatform;

namespace DezoBuild.AssetBundles;

/// <summary>Looks for the cloud's options among the settings of the build.</summary>
public static class CloudContentDeliveryPrefs
{
    public static string? ProjectId => CloudContentDeliveryOptionsUtil.GetCurrentOptions()?.ProjectId;
    public static string? BucketId => CloudContentDeliveryOptionsUtil.GetCurrentOptions()?.BucketId;

    public static void Init() => CloudContentDeliveryOptionsUtil.GetCurrentOptionFunc = GetCurrentOptions;

    /// <summary>
    /// Searches anew on each call; null without an instance or a template.
    /// </summary>
    public static CloudContentDeliveryOptions? GetCurrentOptions() => PlatformSettingsMultiplexer.Instance?.GetTemplate()?.Find<CloudContentDeliveryOptions>();
}
