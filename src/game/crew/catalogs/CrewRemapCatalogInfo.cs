/*
 * Answers CrewAssetCatalog with the GUID of a substitute asset. The substitute is found only if
 * SearchPriority puts this catalogue ahead of those that know the same identifier.
 */
using DezoCrew.Identifiers;
using DezoCrew.Utils.Resource;

namespace DezoCrew.Content;

/// <summary>Puts other assets in the place of some that the characters name.</summary>
public sealed partial class CrewRemapCatalogInfo : DataAsset, ICrewResourceCatalog
{
    /// <summary>
    /// Made from m_Entries at the first question and then kept, so entries changed later have no
    /// effect.
    /// </summary>
    Dictionary<string, string>? m_Lookup;

    [SceneData] internal AssetEntry[] m_Entries = [];

    [SceneData]
    public readonly partial record struct AssetEntry(IIdentifiable? Identifier, [property: ResourceReferenceGuid(typeof(SceneObject))] string? NewPartGuid);

    [SceneData] public int SearchPriority { get; internal set; }

    public bool TryGetAssetGuid(string assetId, out string? assetGuid) => (m_Lookup ??= MakeLookup()).TryGetValue(assetId, out assetGuid);

    Dictionary<string, string> MakeLookup()
    {
        Dictionary<string, string> lookup = [];
        foreach (AssetEntry entry in m_Entries)
        {
            // The first entry for an identifier wins: with GUIDs g1 and then g2, g1 stays.
            // Incomplete entries drop out without a warning.
            if (entry.Identifier?.Identifier is { Length: > 0 } identifier && !string.IsNullOrEmpty(entry.NewPartGuid) && !lookup.TryAdd(identifier, entry.NewPartGuid))
                Log.Warning($"{Name} already contains identifier {identifier}; skipping.", this);
        }
        return lookup;
    }
}
