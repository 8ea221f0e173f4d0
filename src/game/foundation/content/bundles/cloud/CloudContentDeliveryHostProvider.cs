namespace DezoCore.AssetBundles;

/// <summary>How the cloud is asked for a bundle: by its path in a bucket of a project.</summary>
public static class CloudContentDeliveryHostProvider
{
    public const string ProjectIdAlias = "{PID}";
    public const string BucketIdAlias = "{BID}";
    public const string ClientApiVersionAlias = "{CAV}";
    public const string ClientApiVersion = "v1";
    public const string ApiCall = "/client_api/{CAV}/buckets/{BID}/entry_by_path/content/?path=";

    public static string HostAddress => CloudContentDeliveryOptionsUtil.GetCurrentOptions()?.HostAddress ?? "";

    /// <summary>The address behind which a bundle's path follows; null when something isn't set.</summary>
    public static string? GetRequestUrl(string? projectId, string? bucketId)
    {
        if (string.IsNullOrEmpty(projectId) || string.IsNullOrEmpty(bucketId) || HostAddress is not { Length: > 0 } host)
            return null;
        string call = ApiCall.Replace(ClientApiVersionAlias, ClientApiVersion).Replace(BucketIdAlias, Uri.EscapeDataString(bucketId));
        return host.Replace(ProjectIdAlias, Uri.EscapeDataString(projectId)).TrimEnd('/') + call;
    }
}
