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

    /// <summary>The GUID of the <see cref="CrewResourceCatalogReleaseInfo"/> that tells when these assets were released.</summary>
    [SceneData, ResourceReferenceGuid(typeof(CrewResourceCatalogReleaseInfo))] public string? ReleasesGuid { get; internal set; }

    /// <summary>Finds the GUID of the asset that an identifier stands for; of several entries for one identifier the last counts.</summary>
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
        /// <summary>The date of the release; the first day of year 1 where its text is no date.</summary>
        public DateTime DateTime { readonly get => DateTimeUtil.ToDateTime(Date); set => Date = DateTimeUtil.ToString(value); }
    }

    [SceneData]
    public readonly partial record struct ReleasedAsset(string? Identifier, string? AssetPath, int[] Releases);
}
