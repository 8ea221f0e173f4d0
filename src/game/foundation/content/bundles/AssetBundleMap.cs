using DezoUtils;

namespace DezoCore.AssetBundles;

/// <summary>Tells for every bundle where it comes from, and makes the source that brings it in.</summary>
public sealed class AssetBundleMap
{
    public const string FileName = "AssetBundleMap.json";

    static readonly PerSession<AssetBundleMap> s_Instance = new(LoadFromResourcesOrDefault);
    readonly OrderedDictionary<string, AssetBundleMetadata> m_AssetBundleNamesToMetadata = [];

    /// <summary>The map as its file has it.</summary>
    public sealed class Json
    {
        public AssetBundleMetadata.Json[]? assetBundles;
    }

    public AssetBundleMap() { }

    public AssetBundleMap(IEnumerable<AssetBundleMetadata.Json> assetBundles) : this(assetBundles.Select(static json => new AssetBundleMetadata(json))) { }

    public AssetBundleMap(IEnumerable<AssetBundleMetadata> assetBundles)
    {
        foreach (AssetBundleMetadata assetBundle in assetBundles)
            m_AssetBundleNamesToMetadata.Add(assetBundle.Name, assetBundle);
    }

    /// <summary>The game's own map, read on first use. If that fails it is empty, and stays so.</summary>
    public static AssetBundleMap Instance => s_Instance.Value;

    public IReadOnlyDictionary<string, AssetBundleMetadata> AssetBundleNamesToMetadata => m_AssetBundleNamesToMetadata;

    public AssetBundleMetadata? GetAssetBundleMetadata(string name) => m_AssetBundleNamesToMetadata.GetValueOrDefault(name);

    /// <summary>The version of a bundle that is wanted; 0 for a bundle that the map lacks.</summary>
    public UInt128 GetAssetBundleHash(string name) => GetAssetBundleMetadata(name)?.Hash ?? 0;

    public AssetBundleAdaptorType GetAdaptorType(string name)
    {
        if (GetAssetBundleMetadata(name) is { } metadata)
            return metadata.AdaptorType;
        Log.Warning($"[{nameof(AssetBundleMap)}] No information found for asset bundle {name}.");
        return AssetBundleAdaptorType.Unknown;
    }

    /// <summary>
    /// Begins to bring in the bundle. With downloadOnly it is fetched if need be, but not opened. Null when there is no such
    /// source.
    /// </summary>
    /// <param name="getAssetTagFunc">The name under which a store knows the bundle.</param>
    public IAssetBundleAdaptor? CreateAdaptor(string assetBundleName, bool downloadOnly, Func<string, string>? getAssetTagFunc)
    {
        AssetBundleAdaptorType type = GetAdaptorType(assetBundleName);
        Log.Info($"[DezoCore.AssetBundles] Creating an adaptor type [{type}] for asset bundle: {assetBundleName}");
        switch (type)
        {
            case AssetBundleAdaptorType.StreamingAssets:
                return new StreamingAssetsAdaptor(assetBundleName, new(Session.Current.Settings.ContentFolder), downloadOnly);
            case AssetBundleAdaptorType.OnDemandResources:
                return new LowDiskSpaceAssetBundleAdaptor(new OnDemandResourcesAdaptor(assetBundleName, downloadOnly, getAssetTagFunc));
            case AssetBundleAdaptorType.HostedAssetBundle:
                return new LowDiskSpaceAssetBundleAdaptor(new HostedAssetBundleAdaptor(GetAssetBundleMetadata(assetBundleName)!, downloadOnly));
            case AssetBundleAdaptorType.CloudContentDelivery:
                return new LowDiskSpaceAssetBundleAdaptor(new CloudContentDeliveryAdaptor(GetAssetBundleMetadata(assetBundleName)!, downloadOnly));
            case AssetBundleAdaptorType.PlayAssetDelivery:
                Log.Error($"[{nameof(AssetBundleMap)}] Could not create PlayAssetDelivery adaptor, platform not supported or DEZO_ANDROID_USE_PLAY_ASSET_DELIVERY needs to be set");
                return null;
            default:
                return null;
        }
    }

    public Json ToJson() => new() { assetBundles = [.. m_AssetBundleNamesToMetadata.Values.Select(static metadata => metadata.ToJson())] };

    public string ToJsonString(bool prettyPrint = false) => JsonConvert.SerializeObject(ToJson(), prettyPrint ? JsonConvert.Formatting.Indented : JsonConvert.Formatting.None);

    static AssetBundleMap LoadFromResourcesOrDefault()
    {
        string name = Path.GetFileNameWithoutExtension(FileName);
        if (NamedResources.Load<TextAsset>(name) is { } file)
        {
            try
            {
                return new AssetBundleMap(JsonConvert.DeserializeObject<Json>(file.Text)!.assetBundles!);
            }
            catch (Exception)
            {
                Log.Error($"[{nameof(AssetBundleMap)}] Could not parse file {name} from resources.");
            }
        }
        Log.Warning($"[{nameof(AssetBundleMap)}] Could not load map. Using default empty map.");
        return new AssetBundleMap();
    }
}
