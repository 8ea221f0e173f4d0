using DezoCore.Scenes;
using DezoPlatform;

namespace StandaloneStore;

/// <summary>The settings of a build with one title, such as where the maker has pages for parents, and how to find the maker's main app.</summary>
public sealed partial class StandaloneStorePrefs : DataAsset
{
    const string ResourceName = "StandaloneStore/StandaloneStorePrefs";

    static readonly PerSession<StandaloneStorePrefs?> s_Instance = new();

    /// <summary>The settings of this build; null in a build without any.</summary>
    public static StandaloneStorePrefs? Instance
    {
        get
        {
            if (s_Instance.Value.Exists())
                return s_Instance.Value;
            s_Instance.Value = NamedResources.Load<StandaloneStorePrefs>(ResourceName);
            if (s_Instance.Value is { } loaded)
                loaded.PlatformConfig = loaded.StandalonePlatformConfigurations.Find(static config => config.Platform == PlatformUtil.ActivePlatform) ?? loaded.PlatformConfig;
            else
                Log.Warning("Could not load StandaloneStorePrefs.asset, not using Standalone Store.");
            return s_Instance.Value;
        }
    }

    [SceneData] public SceneReference IntroSceneReference { get; internal set; }

    /// <summary>Whether there may be news of other titles.</summary>
    [SceneData] public bool EnableCrossPromo { get; internal set; }

    /// <summary>Where the maker's page for parents is, from https:// on and without a slash at the end. Empty while there is none.</summary>
    [SceneData] public string ParentsSite { get; internal set; } = "";

    /// <summary>Where the maker's privacy policy is, from https:// on and without a slash at the end. Empty while there is none.</summary>
    [SceneData] public string PrivacyPolicySite { get; internal set; } = "";

    /// <summary>Where the store has its pages. Empty where there is no store.</summary>
    [SceneData] public string StoreSite { get; internal set; } = "";

    [SceneData] public List<StandaloneStorePlatformConfig> StandalonePlatformConfigurations { get; internal set; } = [];

    /// <summary>How the store for which this build is made knows the maker's main app.</summary>
    [SceneData] public StandaloneStorePlatformConfig? PlatformConfig { get; internal set; }
}

/// <summary>The names by which one store, and the devices that it serves, know the maker's main app.</summary>
[SceneData]
public sealed partial class StandaloneStorePlatformConfig
{
    [SceneData] public Platform Platform { get; internal set; }

    /// <summary>The package of the maker's main app or, on iOS, the beginning of the links that open it.</summary>
    [SceneData] public string PromotedAppIdentifier { get; internal set; } = "";

    [SceneData] public string PromotedAppStoreUrlId { get; internal set; } = "";
}
