using DezoPlatform;

namespace DezoStore;

/// <summary>What one build says differently from the settings of the layer.</summary>
public sealed partial class DezoStoreOptions : Component
{
    [SceneData] public string ProductLine { get; internal set; } = "";
    [SceneData] public string ClientId { get; internal set; } = "";
}

public static class DezoStoreOptionsUtil
{
    /// <summary>Null in a build that says nothing differently.</summary>
    public static DezoStoreOptions? GetCurrentOptions() => PlatformSettingsMultiplexer.Instance?.GetTemplate()?.Find<DezoStoreOptions>().OrNull();
}
