using DezoPlatform;

namespace DezoStore;

/// <summary>What one build says differently from <see cref="StorePrefs"/>.</summary>
public sealed partial class DezoStoreOptions : Component
{
    [SceneData] public string ProductLine { get; internal set; } = "";
    [SceneData] public string ClientId { get; internal set; } = "";
}

public static class DezoStoreOptionsUtil
{
    /// <summary>The options of this build; null when it says nothing differently.</summary>
    public static DezoStoreOptions? GetCurrentOptions() => PlatformSettingsMultiplexer.Instance?.GetTemplate()?.Find<DezoStoreOptions>().OrNull();
}
