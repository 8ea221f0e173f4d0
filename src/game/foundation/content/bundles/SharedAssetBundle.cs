using System.Collections;

namespace DezoCore.AssetBundles;

/// <summary>
/// A bundle that several can hold. There is one reference for each name; it loads the bundle as soon as it exists, and
/// unloads it when the last holder lets go. Whoever asks for one has it until the next frame: to keep it, call
/// <see cref="Retain"/>, and <see cref="Release"/> when done. A routine can wait for the load to end, well or not.
/// </summary>
/// <typeparam name="T">The class itself. Each has references of its own.</typeparam>
public abstract class SharedAssetBundle<T> : RoutineLoad where T : SharedAssetBundle<T>
{
    static readonly PerSession<Dictionary<string, T>> s_References = new(static () => []);
    static readonly PerSession<Func<string, IAssetBundleAdaptor?>?> s_CreateAdaptor = new();

    /// <summary>-1 once it is disposed.</summary>
    int m_ReferenceCount;

    protected SharedAssetBundle(string name)
    {
        assetBundleName = name;
        if (AssetBundleLoader.Instance is not { } loader)
            return;
        m_ReferenceCount = 1;
        Autorelease();
        Begin(loader, Load(name));
    }

    /// <summary>The references whose bundles are loading, loaded or failed, by name.</summary>
    public static IReadOnlyDictionary<string, T> References => s_References.Value;

    /// <summary>Replaces the sources that the map of bundles names.</summary>
    public static Func<string, IAssetBundleAdaptor?>? CreateAdaptor
    {
        get => s_CreateAdaptor.Value;
        set => s_CreateAdaptor.Value = value;
    }

    public IAssetBundleAdaptor? adaptor { get; private set; }
    public Bundle? assetBundle { get; private set; }

    /// <summary>The name of the bundle; null once the reference is disposed.</summary>
    public string? assetBundleName { get; private set; }

    /// <summary>From 0 to 1; -1 after a failure.</summary>
    public float progress { get; private set; }

    /// <summary>
    /// The reference of that name, a new one if there is none. A bundle that has failed isn't tried again before everybody has let go of
    /// it.
    /// </summary>
    protected static T FindOrCreate(string assetBundleName, Func<string, T> create)
    {
        if (FindReference(assetBundleName) is { } found)
            return found;
        s_References.Value[assetBundleName] = create(assetBundleName);
        return FindReference(assetBundleName)!;
    }

    public static T? FindReference(string assetBundleName)
    {
        if (string.IsNullOrEmpty(assetBundleName))
            throw new ArgumentNullException(nameof(assetBundleName));
        if (!s_References.Value.TryGetValue(assetBundleName, out T? found))
            return null;
        found.Retain();
        found.Autorelease();
        return found;
    }

    public void Retain() => m_ReferenceCount++;

    public void Release()
    {
        if (m_ReferenceCount > 0)
            m_ReferenceCount--;
        if (m_ReferenceCount == 0)
            Dispose();
    }

    /// <summary>Releases the bundle once, in the next frame.</summary>
    public void Autorelease() => AssetBundleLoader.Instance?.StartRoutine(ReleaseLater());

    protected override void Ended()
    {
        if (m_ReferenceCount < 0)
            return;
        progress = string.IsNullOrEmpty(error) ? 1 : -1;
        if (progress < 0)
            ForgetAdaptor();
        Release();
    }

    IEnumerator ReleaseLater()
    {
        yield return null;
        Release();
    }

    /// <summary>Loads the bundle, and holds the reference itself until <see cref="Ended"/>.</summary>
    IEnumerator Load(string name)
    {
        Retain();
        adaptor = CreateAdaptor is { } create ? create(name) : AssetBundleMap.Instance.CreateAdaptor(name, downloadOnly: false, getAssetTagFunc: null);
        if (adaptor is null)
        {
            error = $"Could not create adaptor for asset bundle: {name}";
            yield break;
        }
        while (adaptor.KeepWaiting)
        {
            progress = adaptor.progress;
            yield return null;
        }
        error = adaptor.error;
        assetBundle = string.IsNullOrEmpty(error) ? adaptor.assetBundle : null;
        if (assetBundle is not null)
            Assets.Add(assetBundle);
    }

    /// <summary>Unloads the bundle. What has been loaded from it stays.</summary>
    void Dispose()
    {
        // When the game ends everybody lets go, and nothing is wrong.
        if (!Session.Current.IsQuitting)
            Log.Warning($"{typeof(T).Name}.{nameof(Dispose)}(): {assetBundleName}", isUsual: true);
        m_ReferenceCount = -1;
        s_References.Value.Remove(assetBundleName!);
        assetBundleName = null;
        Stop();
        if (assetBundle is not null)
        {
            Assets.Remove(assetBundle);
            assetBundle.Dispose();
            assetBundle = null;
        }
        ForgetAdaptor();
        error = null;
    }

    void ForgetAdaptor()
    {
        if (adaptor is not null)
            Log.Guard(adaptor.Dispose);
        adaptor = null;
    }
}
