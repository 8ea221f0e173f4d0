namespace DezoCore.AssetBundles;

/// <summary>A source that brings in one bundle. It begins as soon as it is made. Disposing it stops the work and forgets the bundle, which stays open for whoever took it.</summary>
public interface IAssetBundleAdaptor : IWaitable, IDisposable
{
    /// <summary>The bundle that was brought in: none while it is loading, after a failure, and when it was only to be fetched.</summary>
    Bundle? assetBundle { get; }

    string? assetBundleName { get; }

    /// <summary>Null or empty when all went well.</summary>
    string? error { get; }

    bool isDone { get; }

    /// <summary>From 0 to 1; -1 after a failure.</summary>
    float progress { get; }

    /// <summary>Whether the bundle needs no room on the disk, since it is there already.</summary>
    bool canSkipLowDiskSpaceCheck { get; }
}

public static class AssetBundleAdaptorError
{
    /// <summary>The error of a source that can't reach the internet.</summary>
    public const string NoInternet = "DezoCore.AssetBundles.AssetBundleAdaptorError.NoInternet";
}
