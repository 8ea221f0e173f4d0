namespace DezoCrew.Content;

/// <summary>Knows what some of the identifiers in a character's definition stand for.</summary>
public interface ICrewAssetCatalog
{
    /// <summary>Catalogues with a higher priority are asked first, and so can put something else in the place of what others know.</summary>
    int SearchPriority { get; }
}

/// <summary>Knows where an asset lies, so that it can be loaded.</summary>
public interface ICrewResourceCatalog : ICrewAssetCatalog
{
    bool TryGetAssetGuid(string assetId, out string? assetGuid);
}

/// <summary>A catalogue that has the objects themselves, so that nothing needs loading.</summary>
public interface ICrewObjectCatalog : ICrewAssetCatalog
{
    /// <summary>Returns true for every identifier that the catalogue knows, though there is no asset when that is of another kind.</summary>
    bool TryGetAsset<T>(string assetId, out T? asset) where T : class;
}
