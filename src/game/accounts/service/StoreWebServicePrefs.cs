using DezoPlatform;

namespace DezoStore;

/// <summary>The kinds of servers that the game can talk to. The numbers are stored.</summary>
public enum StoreEnvironment { Production = 0, Staging = 1, Development = 2 }

/// <summary>Where the web service of the accounts is found, and as whom the app speaks to it.</summary>
[SceneData]
public sealed partial class StoreWebServicePrefs
{
    /// <summary>The platforms that have an identifier, in the same order as the identifiers.</summary>
    [SceneData] internal List<Platform> ClientIdKeys { get; set; } = [];
    [SceneData] internal List<string> ClientIdValues { get; set; } = [];

    /// <summary>The address of the web service, without a slash at its end. As long as it is empty, nothing is sent.</summary>
    [SceneData] public string ServerUrl { get; set; } = "";

    /// <summary>Where the moments of parents who are signed in go, without a slash at its end. As long as it is empty, they stay on the device.</summary>
    [SceneData] public string MomentsUrl { get; set; } = "";

    [SceneData] public string ProductLine { get; set; } = "";

    public string ConfigProductLine => DezoStoreOptionsUtil.GetCurrentOptions() is { ProductLine.Length: > 0 } build ? build.ProductLine : ProductLine;

    /// <summary>
    /// The identifier with which the app speaks to the service: that of the build, else that for its store, else the one for all.
    /// </summary>
    public string ClientId => DezoStoreOptionsUtil.GetCurrentOptions() is { ClientId.Length: > 0 } build
        ? build.ClientId
        : ClientIdOf(PlatformUtil.ActivePlatform) ?? ClientIdOf(Platform.Unknown) ?? "";

    string? ClientIdOf(Platform platform) => ClientIdKeys.IndexOf(platform) is >= 0 and var place && place < ClientIdValues.Count ? ClientIdValues[place] : null;
}
