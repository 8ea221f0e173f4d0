using DezoPlatform;

namespace DezoStore;

/// <summary>The numbers are stored.</summary>
public enum StoreEnvironment { Production = 0, Staging = 1, Development = 2 }

/// <summary>Where the web service of the accounts is found, and as whom the app speaks to it.</summary>
[SceneData]
public sealed partial class StoreWebServicePrefs
{
    /// <summary>Each belongs to the identifier at the same place.</summary>
    [SceneData] internal List<Platform> ClientIdKeys { get; set; } = [];
    [SceneData] internal List<string> ClientIdValues { get; set; } = [];

    /// <summary>Without a slash at its end.</summary>
    [SceneData] public string ServerUrl { get; internal set; } = "";

    [SceneData] public string ConfigProductLine { get; internal set; } = "";
}
