namespace DezoCrew.Content;

/// <summary>Knows what some of the identifiers stand for.</summary>
public interface ICrewAssetCatalog
{
    /// <summary>Higher ones are asked first, and so can put something else in the place of what others know.</summary>
    int SearchPriority { get; }
}

/// <summary>Knows where an asset lies, so that it can be loaded.</summary>
public interface ICrewResourceCatalog : ICrewAssetCatalog
{
    bool TryGetAssetGuid(string assetId, out string? assetGuid);
}

/// <summary>Has the objects themselves.</summary>
public interface ICrewObjectCatalog : ICrewAssetCatalog
{
    /// <summary>True for every identifier that it knows, though there is no asset when that is of another kind.</summary>
    bool TryGetAsset<T>(string assetId, out T? asset) where T : class;
}
