namespace DezoStore;

/// <summary>The settings of the layer over the scenes and of the account pages.</summary>
public sealed partial class StorePrefs : DataAsset
{
    const string ResourceName = "DezoStore/StorePrefs_Persistant";

    static readonly PerSession<StorePrefs?> s_Instance = new();

    /// <exception cref="InvalidOperationException">The build has no settings for the layer.</exception>
    public static StorePrefs Instance => Find() ?? throw new InvalidOperationException("Could not load StorePrefs_Persistant.asset");

    /// <summary>The settings; null in a build without any, for those who have an answer of their own then.</summary>
    public static StorePrefs? Find() => s_Instance.Value = s_Instance.Value.OrNull() ?? NamedResources.Load<StorePrefs>(ResourceName);

    [SceneData] public StoreViewsPrefs Views { get; internal set; } = new();
    [SceneData] public StoreAccountPrefs Account { get; internal set; } = new();
    [SceneData] public StoreParentalLockPrefs StoreParentalLockPrefs { get; internal set; } = new();
    [SceneData] public SocialSharePrefs SocialSharePrefs { get; internal set; } = new();
    [SceneData] public AppUpdatePrefs AppUpdatePrefs { get; internal set; } = new();
    [SceneData] internal StoreWebServicePrefs WebServiceProductionPrefs { get; set; } = new();
    [SceneData] internal StoreWebServicePrefs WebServiceStagingPrefs { get; set; } = new();
    [SceneData] internal StoreWebServicePrefs WebServiceDevelopmentPrefs { get; set; } = new();
    [SceneData] public SharedKeychainPrefs SharedKeychain { get; internal set; } = new();

    /// <summary>Always <see cref="StoreEnvironment.Production"/>: what is sold speaks to nothing else.</summary>
    public static StoreEnvironment Environment => StoreEnvironment.Production;

    public StoreWebServicePrefs WebService => WebServiceProductionPrefs;

    public StoreWebServicePrefs GetWebServicePrefs(StoreEnvironment environment) => environment switch
    {
        StoreEnvironment.Production => WebServiceProductionPrefs,
        StoreEnvironment.Staging => WebServiceStagingPrefs,
        _ => WebServiceDevelopmentPrefs,
    };
}
