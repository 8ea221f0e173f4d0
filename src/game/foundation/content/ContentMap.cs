namespace DezoCore;

/// <summary>What every entry of a map has: the path of an asset and its GUID.</summary>
public interface IContentMapValue
{
    string? AssetPath { get; }
    string? Guid { get; }
}

/// <summary>
/// A table that is packed with the content and tells where assets are. Each entry is found by its path and by its GUID alike,
/// and no two entries share one.
/// </summary>
public abstract class ContentMap<TValue> : DataAsset where TValue : struct, IContentMapValue
{
    Dictionary<string, int>? m_Indexes;

    /// <summary>The entries in the order in which they were stored.</summary>
    public abstract TValue[] Values { get; internal set; }

    /// <summary>The entry of an asset by its path; the empty value for what the map lacks.</summary>
    public TValue ValueForAssetPath(string assetPath) => Find(assetPath);
    public TValue ValueForGuid(string guid) => Find(guid);

    public bool HasValueForAssetPath(string assetPath) => !string.IsNullOrEmpty(Find(assetPath).Guid);
    public bool HasValueForGuid(string guid) => !string.IsNullOrEmpty(Find(guid).Guid);

    protected override void Loaded()
    {
        m_Indexes = [];
        for (int i = 0; i < Values.Length; i++)
        {
            m_Indexes.Add(Values[i].AssetPath!, i);
            m_Indexes.Add(Values[i].Guid!, i);
        }
    }

    protected override void Reset() => Values = [];

    TValue Find(string key) => m_Indexes is not null && m_Indexes.TryGetValue(key, out int index) ? Values[index] : default;
}
