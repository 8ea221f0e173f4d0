namespace DezoStore;

/// <summary>Where a newer version of the app is to be had.</summary>
[SceneData]
public sealed partial class AppUpdatePrefs
{
    /// <summary>The store's page without its query, which names the app.</summary>
    [SceneData] public string StoreUrl { get; set; } = "";
}
