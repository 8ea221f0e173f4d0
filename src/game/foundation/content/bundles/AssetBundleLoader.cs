namespace DezoCore.AssetBundles;

/// <summary>Loads bundles by their names, and runs every routine that has to do with them.</summary>
public sealed class AssetBundleLoader : Component
{
    /// <summary>The only loader, made on first use. None once the game has begun to quit without one.</summary>
    public static AssetBundleLoader? Instance => Persistent<AssetBundleLoader>.Instance;

    public static AssetBundleLoaderRequest LoadAsync(string assetBundleName) => new(assetBundleName);

    /// <summary>Closes the files of its bundles when the game ends, whoever still holds them.</summary>
    protected override void Destroyed()
    {
        foreach (AssetBundleReference reference in AssetBundleReference.References.Values)
            reference.assetBundle?.Dispose();
    }
}

/// <summary>Holds a bundle until it is disposed, and loads it if need be.</summary>
public sealed class AssetBundleLoaderRequest : IWaitable, IDisposable
{
    AssetBundleReference? m_AssetBundleReference;

    public AssetBundleLoaderRequest(string assetBundleName)
    {
        m_AssetBundleReference = AssetBundleReference.FindOrCreateReference(assetBundleName);
        m_AssetBundleReference.Retain();
    }

    public Bundle? assetBundle => m_AssetBundleReference?.assetBundle;
    public string? error => m_AssetBundleReference?.error;
    public bool isDone => !KeepWaiting;
    public float progress => m_AssetBundleReference?.progress ?? 0;
    public bool KeepWaiting => m_AssetBundleReference?.KeepWaiting ?? false;

    public void Dispose()
    {
        m_AssetBundleReference?.Release();
        m_AssetBundleReference = null;
    }
}
