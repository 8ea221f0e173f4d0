namespace DezoStore;

/// <summary>The addresses of a server, one for each environment, and which of them is meant.</summary>
[SceneData]
public sealed partial class ServerUrlConfiguration
{
    [SceneData] public StoreEnvironment ServerType { get; set; }

    /// <summary>The environments that have an address, in the same order as the addresses.</summary>
    [SceneData] internal List<StoreEnvironment> ServerUrlKeys { get; set; } = [];
    [SceneData] internal List<string> ServerUrlValues { get; set; } = [];

    public string? ServerUrl => GetServerUrl(ServerType);

    public string? GetServerUrl(StoreEnvironment type) => ServerUrlKeys.IndexOf(type) is >= 0 and var place ? ServerUrlValues.ElementAtOrDefault(place) : null;

    public void SetServerUrl(StoreEnvironment type, string url)
    {
        // Whoever wrote the lists may have left something out at their end.
        int pairs = Math.Min(ServerUrlKeys.Count, ServerUrlValues.Count);
        ServerUrlKeys.RemoveRange(pairs, ServerUrlKeys.Count - pairs);
        ServerUrlValues.RemoveRange(pairs, ServerUrlValues.Count - pairs);
        if (ServerUrlKeys.IndexOf(type) is >= 0 and var place)
        {
            ServerUrlValues[place] = url;
            return;
        }
        ServerUrlKeys.Add(type);
        ServerUrlValues.Add(url);
    }
}
