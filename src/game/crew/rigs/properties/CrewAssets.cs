namespace DezoCrew.Rigs;

/// <summary>Stands in until the catalogues are there: it knows nothing.</summary>
static class CrewAssets
{
    public static void Load<T>(string? assetId, Action<T?> onLoadCompleted) where T : class => onLoadCompleted(null);
    public static T? LoadSync<T>(string assetId) where T : class => null;
}
