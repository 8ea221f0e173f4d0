namespace DezoCore.AssetBundles;

/// <summary>Guards a source that writes to the disk: when there is little room left, the load ends with an error of its own.</summary>
public sealed class LowDiskSpaceAssetBundleAdaptor : IAssetBundleAdaptor
{
    public const string LowDiskSpaceError = "DezoCore.AssetBundles.LowDiskSpaceAssetBundleAdaptor.LowDiskSpaceError";
    const string Tag = "DezoCore.AssetBundles.LowDiskSpaceAssetBundleAdaptor->";

    static readonly PerSession<Func<bool>?> s_IsDiskSpaceLow = new();
    static readonly PerSession<List<LowDiskSpaceAssetBundleAdaptor>> s_LowDiskSpaceAssetBundleAdaptors = new(static () => []);
    IAssetBundleAdaptor? m_Adaptor;

    public LowDiskSpaceAssetBundleAdaptor(IAssetBundleAdaptor? adaptor)
    {
        m_Adaptor = adaptor;
        if (adaptor is null)
            Log.Warning($"{Tag} adaptor instance passed to constructor is null.");
        else
            s_LowDiskSpaceAssetBundleAdaptors.Value.Add(this);
    }

    /// <summary>Tells whether the disk is nearly full. Set by a platform that can tell; without it nothing is ever cancelled.</summary>
    public static Func<bool>? IsDiskSpaceLow
    {
        get => s_IsDiskSpaceLow.Value;
        set => s_IsDiskSpaceLow.Value = value;
    }

    /// <summary>All guards that haven't been disposed, for a platform that learns of a full disk by itself.</summary>
    public static IReadOnlyList<LowDiskSpaceAssetBundleAdaptor> LowDiskSpaceAssetBundleAdaptors => s_LowDiskSpaceAssetBundleAdaptors.Value;

    public bool isCancelled { get; private set; }
    public Bundle? assetBundle => m_Adaptor?.assetBundle;
    public string? assetBundleName => m_Adaptor?.assetBundleName;
    public string? error => m_Adaptor is null ? "" : isCancelled ? LowDiskSpaceError : m_Adaptor.error;
    public bool isDone => !KeepWaiting;
    public float progress => m_Adaptor?.progress ?? 0;
    public bool canSkipLowDiskSpaceCheck => m_Adaptor?.canSkipLowDiskSpaceCheck ?? false;

    /// <summary>Whether the load goes on. Whoever asks has the disk checked, too.</summary>
    public bool KeepWaiting
    {
        get
        {
            if (m_Adaptor is { canSkipLowDiskSpaceCheck: false } && !isCancelled && IsDiskSpaceLow is { } isLow && isLow())
                Cancel();
            return m_Adaptor is not null && !isCancelled && m_Adaptor.KeepWaiting;
        }
    }

    public static void OnRuntimeSetCallback() => Log.Info($"{Tag} {nameof(OnRuntimeSetCallback)}");

    /// <summary>Ends the load with <see cref="LowDiskSpaceError"/>. The source itself goes on until this is disposed.</summary>
    public void Cancel()
    {
        Log.Info($"{Tag} {nameof(Cancel)}");
        isCancelled = true;
    }

    public void Dispose()
    {
        Log.Info($"{Tag} {nameof(Dispose)}");
        m_Adaptor?.Dispose();
        m_Adaptor = null;
        s_LowDiskSpaceAssetBundleAdaptors.Value.Remove(this);
    }
}
