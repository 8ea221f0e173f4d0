/*
 * Supplies the bucket's address to the base class, which checks the cache, downloads and opens the
 * bundle.
 */
using System.Collections;

namespace DezoCore.AssetBundles;

/// <summary>Downloads a bundle from the game's bucket in the cloud.</summary>
public sealed class CloudContentDeliveryAdaptor(AssetBundleMetadata metadata, bool downloadOnly) : DownloadedBundleSource("CCD", metadata, downloadOnly)
{
    protected override IEnumerator FindHost(Action<string?> found)
    {
        CloudContentDeliveryOptions? options = CloudContentDeliveryOptionsUtil.GetCurrentOptions();
        // Null if no options are found or one of them is empty.
        found(CloudContentDeliveryHostProvider.GetRequestUrl(options?.ProjectId, options?.BucketId));
        yield break;
    }
}
