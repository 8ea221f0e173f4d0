using System.Collections;
using DezoCore.Resources;
using DezoCrew.Utils.Coroutines;
using DezoCrew.Utils.Resource;

namespace DezoCrew.Content;

/// <summary>
/// Finds what the identifiers in a character's definition stand for. All catalogues are asked in turn; the app's own is always
/// among them, and contents add theirs while they are there.
/// </summary>
public static class CrewAssetCatalog
{
    public const string DefaultResourceCatalogResourcePath = "DezoCrew/CrewResourceCatalog";

    static readonly PerSession<List<ICrewAssetCatalog>> s_Catalogs = new(static () => []);
    static readonly PerSession<bool> s_IsResourceCacheEnabled = new();

    /// <summary>The assets that were found, by their identifiers. None is kept alive here: what nobody else holds goes with its content.</summary>
    static readonly PerSession<Dictionary<string, WeakReference<object>>> s_ResourceCache = new(static () => []);

    /// <summary>The catalogues in the order in which they are asked: the highest priority first, and of equal ones whoever came first.</summary>
    public static IReadOnlyList<ICrewAssetCatalog> Catalogs
    {
        get
        {
            if (s_Catalogs.Value.Count == 0)
            {
                s_Catalogs.Value.Add(NamedResources.Load<DataAsset>(DefaultResourceCatalogResourcePath) as ICrewAssetCatalog
                    ?? throw new InvalidOperationException("Failed to load default crew asset catalog"));
            }
            return s_Catalogs.Value;
        }
    }

    /// <summary>
    /// Whether assets that were found once are remembered. The creator asks for the same ones again and again, and then has them without
    /// waiting a frame.
    /// </summary>
    public static bool IsResourceCacheEnabled { get => s_IsResourceCacheEnabled.Value; set => s_IsResourceCacheEnabled.Value = value; }

    public static void AddCatalog(ICrewAssetCatalog? catalog)
    {
        if (!catalog.Exists() || Catalogs.Contains(catalog))
            return;
        int place = s_Catalogs.Value.FindIndex(other => other.SearchPriority < catalog.SearchPriority);
        s_Catalogs.Value.Insert(place < 0 ? s_Catalogs.Value.Count : place, catalog);
        if (catalog is ICrewResourceCatalog)
            ClearResourceCache();
    }

    public static void RemoveCatalog(ICrewAssetCatalog? catalog)
    {
        if (catalog is not null && s_Catalogs.Value.Remove(catalog) && catalog is ICrewResourceCatalog)
            ClearResourceCache();
    }

    /// <summary>Forgets which assets were found. A search that is still on its way adds nothing to what is remembered from then on.</summary>
    public static void ClearResourceCache() => s_ResourceCache.Value = [];

    /// <summary>
    /// Finds the asset that an identifier stands for. The answer comes once, whatever goes wrong: null when there is no such asset of that
    /// kind. When nothing has to be loaded, it comes before the call returns.
    /// </summary>
    public static void Load<T>(string? assetId, Action<T?>? onLoadCompleted) where T : class
    {
        if (assetId is null)
            onLoadCompleted?.Invoke(null);
        else if (CoroutineRunner.Instance?.StartRoutine(LoadAsync(assetId, onLoadCompleted)) is null)
            onLoadCompleted?.Invoke(LoadSync<T>(assetId));
    }

    /// <summary>Loads an asset before the call returns. One whose bundle isn't there yet isn't found.</summary>
    public static T? LoadSync<T>(string assetId) where T : class
    {
        foreach (ICrewAssetCatalog catalog in Catalogs)
        {
            T? found = catalog switch
            {
                ICrewResourceCatalog resources => resources.TryGetAssetGuid(assetId, out string? guid) ? LoadResource<T>(guid) : null,
                ICrewObjectCatalog objects => objects.TryGetAsset(assetId, out T? asset) ? asset : null,
                _ => throw NotSupported(catalog),
            };
            if (found.Exists())
                return found;
        }
        return null;
    }

    static T? LoadResource<T>(string? guid) where T : class
    {
        object? asset = ResourceReferenceLoader.Load<EngineObject>(ResourceReferenceGuidUtil.GetResourceReference(guid)).asset;
        return asset as T ?? (AliasedBy(asset) is { } aliased ? ResourceReferenceLoader.Load<T>(aliased).asset as T : null);
    }

    static IEnumerator LoadAsync<T>(string assetId, Action<T?>? onLoadCompleted) where T : class
    {
        T? result = null;
        try
        {
            Dictionary<string, WeakReference<object>>? cache = IsResourceCacheEnabled ? s_ResourceCache.Value : null;
            // Contents come and go while something is loading.
            foreach (ICrewAssetCatalog catalog in Catalogs.ToArray())
            {
                if (!s_Catalogs.Value.Contains(catalog))
                    continue;
                if (catalog is ICrewObjectCatalog objects)
                {
                    if (objects.TryGetAsset(assetId, out result) && result.Exists())
                        break;
                    continue;
                }
                if (catalog is not ICrewResourceCatalog resources)
                    throw NotSupported(catalog);
                if (cache is not null && cache.TryGetValue(assetId, out WeakReference<object>? kept) && kept.TryGetTarget(out object? known) && known.OrNull() is T again)
                {
                    result = again;
                    break;
                }
                if (!resources.TryGetAssetGuid(assetId, out string? guid))
                    continue;

                ResourceReferenceLoaderRequest request = ResourceReferenceLoader.LoadAsync<EngineObject>(ResourceReferenceGuidUtil.GetResourceReference(guid));
                yield return request;
                if (!string.IsNullOrEmpty(request.error))
                    Log.Error($"Error when loading {assetId}: {request.error}");
                if (request.asset is not { } asset)
                    continue;
                result = asset as T;
                if (result is null && AliasedBy(asset) is { } aliased)
                {
                    request = ResourceReferenceLoader.LoadAsync<T>(aliased);
                    yield return request;
                    result = request.asset as T;
                }
                if (result is not null)
                {
                    cache?[assetId] = new(result);
                    break;
                }
                Log.Warning($"{assetId} was found, but is not the type requested {typeof(T).Name}, or is not a valid {nameof(ICrewResourceAlias)} with a ResourceGuid");
            }
        }
        finally
        {
            // Also when a catalogue fails or the game quits: a character waits for each of its parts.
            onLoadCompleted?.Invoke(result.OrNull());
        }
    }

    static ResourceReference? AliasedBy(object? asset) =>
        asset is ICrewResourceAlias { ResourceGuid: { Length: > 0 } guid } ? ResourceReferenceGuidUtil.GetResourceReference(guid) : null;

    static NotSupportedException NotSupported(ICrewAssetCatalog catalog) =>
        new($"{catalog.GetType().Name} has neither resources nor objects; implement {nameof(ICrewResourceCatalog)} or {nameof(ICrewObjectCatalog)}.");
}
