using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace Stagehand;

/// <summary>
/// Everything that has been loaded, by GUID. Loading an asset twice gives the same object, whichever bundle and whatever
/// way it came; it stays when its bundle goes, until <see cref="ReleaseUnused"/> finds that nobody holds it.
/// </summary>
public static class Assets
{
    static readonly PerSession<State> s_State = new(static () => new State());

    /// <summary>Looks for assets in this source, too, from now on; sources that came earlier go first.</summary>
    public static void Add(IAssetSource source) => s_State.Value.Sources = [.. s_State.Value.Sources, source];

    /// <summary>Looks for no more assets in this source. What has been loaded from it stays.</summary>
    public static void Remove(IAssetSource source) => s_State.Value.Sources = [.. s_State.Value.Sources.Where(other => other != source)];

    public static StoredAsset? Find(string guidOrPath) => FindIn(s_State.Value.Sources, guidOrPath);

    internal static StoredAsset? FindNamed(string name)
    {
        foreach (IAssetSource source in s_State.Value.Sources)
        {
            if (source.FindNamed(name) is { } found)
                return found;
        }
        return null;
    }

    /// <summary>
    /// The asset with that GUID or path, or null when there is none of that kind. Asking for a component gives that of the
    /// template's root. An asset that is broken is told in the log.
    /// </summary>
    public static T? Load<T>(string guidOrPath) where T : class => Find(guidOrPath) is { } stored ? Load(stored, typeof(T)) as T : null;

    public static object? Load(StoredAsset stored, Type type)
    {
        if (TryGet(stored.Guid, out EngineObject? known))
            return As(known, type);
        try
        {
            return As(new AssetBuild().Load(stored), type);
        }
        catch (Exception exception)
        {
            Log.Error(Explain(stored.Path, exception));
            return null;
        }
    }

    /// <summary>
    /// Loads the asset with that GUID or path in the background. The operation tells when it is done, and why there is no asset then.
    /// </summary>
    public static AssetLoad<T> LoadAsync<T>(string guidOrPath) where T : class => new(Find(guidOrPath), guidOrPath);

    public static AssetLoad<T> LoadAsync<T>(StoredAsset stored) where T : class => new(stored, stored.Path);

    /// <summary>The GUID under which the object was loaded or made known; empty for any other.</summary>
    public static string GuidOf(EngineObject asset) => s_State.Value.Guids.TryGetValue(asset, out string? guid) ? guid : "";

    /// <summary>Makes an object that was built by code the asset with that GUID, so that others can refer to it.</summary>
    public static void Adopt(string guid, EngineObject asset)
    {
        if (TryGet(guid, out EngineObject? other) && other != asset)
            throw new EngineException($"'{asset.Name}' can't be asset {guid}: '{other.Name}' is.");
        Keep(guid, asset);
    }

    /// <summary>
    /// Lets go of every asset that nobody holds any more, at the beginning of the next frame: what is destroyed now is gone
    /// by then. That frame is a slow one, so its place is behind a curtain.
    /// </summary>
    public static IWaitable ReleaseUnused()
    {
        if (s_State.Value.Release is not { KeepWaiting: true })
            s_State.Value.Release = new AssetRelease();
        return s_State.Value.Release;
    }

    /// <summary>Lets go of all loaded assets, though not of their GUIDs, and returns weak references to them.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    internal static List<(string Guid, WeakReference<EngineObject> Asset)> LetGoOfAll()
    {
        List<(string, WeakReference<EngineObject>)> all = [.. s_State.Value.Loaded.Select(static pair => (pair.Key, new WeakReference<EngineObject>(pair.Value)))];
        s_State.Value.Loaded.Clear();
        return all;
    }

    internal static bool TryGet(string guid, [NotNullWhen(true)] out EngineObject? asset) => s_State.Value.Loaded.TryGetValue(guid, out asset) && !asset.IsGone;

    internal static void Keep(string guid, EngineObject asset)
    {
        s_State.Value.Loaded[guid] = asset;
        s_State.Value.Guids.AddOrUpdate(asset, guid);
    }

    internal static void Forget(string guid) => s_State.Value.Loaded.TryRemove(guid, out _);

    /// <summary>The asset itself or, for a template, the first component of its root that fits.</summary>
    public static object? As(EngineObject asset, Type type)
    {
        if (type.IsInstanceOfType(asset))
            return asset;
        return (asset as SceneObject)?.m_Components.Find(type.IsInstanceOfType);
    }

    internal static string Explain(string path, Exception exception) =>
        $"{path} can't be loaded: {(exception is BadDataException ? "" : $"{exception.GetType().Name}: ")}{exception.Message}";

    internal static AssetReading ReadInBackground() => new(s_State.Value.Sources, s_State.Value.Loaded);

    internal static StoredAsset? FindIn(IAssetSource[] sources, string guidOrPath)
    {
        foreach (IAssetSource source in sources)
        {
            if (source.Find(guidOrPath) is { } found)
                return found;
        }
        return null;
    }

    sealed class State
    {
        /// <summary>
        /// Where assets are looked for. The array is never changed, only replaced: the background keeps the one that it started with.
        /// </summary>
        public IAssetSource[] Sources = [];
        public readonly ConcurrentDictionary<string, EngineObject> Loaded = new();
        public readonly ConditionalWeakTable<EngineObject, string> Guids = [];
        public AssetRelease? Release;
    }
}
