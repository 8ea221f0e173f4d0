using DezoCrew.Identifiers;

namespace DezoCrew.Content;

/// <summary>Puts objects of its scene in the place of assets, for as long as the scene is there.</summary>
public sealed partial class CrewObjectCatalog : Component, ICrewObjectCatalog
{
    Dictionary<string, EngineObject>? m_ObjectRemappingLookup;

    /// <summary>Whether the catalogue adds itself to the <see cref="CrewAssetCatalog"/> for as long as it is on. Otherwise somebody else does.</summary>
    [SceneData] internal bool m_RegisterOnEnable;

    [SceneData] internal ObjectRemapping[] m_ObjectRemappings = [];

    [SceneData]
    public readonly partial record struct ObjectRemapping(IIdentifiable? OriginalIdentifier, EngineObject? NewObject);

    [SceneData] public int SearchPriority { get; internal set; }

    public bool TryGetAsset<T>(string assetId, out T? asset) where T : class
    {
        bool isKnown = (m_ObjectRemappingLookup ??= MakeLookup()).TryGetValue(assetId, out EngineObject? found);
        asset = found.OrNull() as T;
        return isKnown;
    }

    protected override void Enabled()
    {
        if (m_RegisterOnEnable)
            CrewAssetCatalog.AddCatalog(this);
    }

    protected override void Disabled()
    {
        if (m_RegisterOnEnable)
            CrewAssetCatalog.RemoveCatalog(this);
    }

    Dictionary<string, EngineObject> MakeLookup()
    {
        Dictionary<string, EngineObject> lookup = [];
        foreach (ObjectRemapping remapping in m_ObjectRemappings)
        {
            if (remapping.OriginalIdentifier?.Identifier is { Length: > 0 } identifier && remapping.NewObject.OrNull() is { } found && !lookup.TryAdd(identifier, found))
                Log.Warning($"Duplicated Part remapping {identifier}; skipping", this);
        }
        return lookup;
    }
}
