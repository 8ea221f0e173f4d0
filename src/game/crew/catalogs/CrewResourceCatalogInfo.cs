using DezoCrew.Utils;
using DezoCrew.Utils.Resource;
using DezoUtils;

namespace DezoCrew.Content;

/// <summary>The assets that characters are made of.</summary>
public sealed partial class CrewResourceCatalogInfo : DataAsset, ICrewResourceCatalog
{
    Dictionary<string, string?>? m_Lookup;

    [SceneData] internal AssetEntry[] m_Entries = [];

    [SceneData]
    public readonly partial record struct AssetEntry(string? Identifier, string? Guid);

    [SceneData] public int SearchPriority { get; internal set; }

    /// <summary>That of the <see cref="CrewResourceCatalogReleaseInfo"/>.</summary>
    [SceneData, ResourceReferenceGuid(typeof(CrewResourceCatalogReleaseInfo))] public string? ReleasesGuid { get; internal set; }

    /// <summary>Of several entries for one identifier the last counts.</summary>
    public bool TryGetAssetGuid(string assetId, out string? assetGuid)
    {
        if (m_Lookup is null)
        {
            m_Lookup = [];
            foreach (AssetEntry entry in m_Entries)
            {
                if (!string.IsNullOrEmpty(entry.Identifier))
                    m_Lookup[entry.Identifier] = entry.Guid;
            }
        }
        return m_Lookup.TryGetValue(assetId, out assetGuid);
    }
}

/// <summary>When each asset came into which product.</summary>
public sealed partial class CrewResourceCatalogReleaseInfo : DataAsset
{
    [SceneData] public Release[] Releases { get; internal set; } = [];
    [SceneData] public ReleasedAsset[] ReleasedAssets { get; internal set; } = [];

    [SceneData]
    public partial record struct Release(int ReleaseId, string? ProductName, string? Note, [property: DateTime(2000, 2100, showTime: true)] string? Date)
    {
        /// <summary>The first day of year 1 where the text is no date.</summary>
        public DateTime DateTime { readonly get => DateTimeUtil.ToDateTime(Date); set => Date = DateTimeUtil.ToString(value); }
    }

    [SceneData]
    public readonly partial record struct ReleasedAsset(string? Identifier, string? AssetPath, int[] Releases);
}
