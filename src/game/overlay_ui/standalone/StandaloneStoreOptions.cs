using DezoCore.Scenes;
using DezoLocalization;
using DezoPlatform;

namespace StandaloneStore;

/// <summary>Knows the options of a build with one title, such as what its title page looks like. It stands among the settings of the build.</summary>
public sealed partial class StandaloneStoreOptions : Component
{
    [SceneData] public StandaloneStoreOptionsAsset? Options { get; internal set; }
}

public sealed partial class StandaloneStoreOptionsAsset : DataAsset
{
    /// <summary>The colour of the play button, the logo and the name.</summary>
    [SceneData] public Color TitleColor { get; internal set; }

    /// <summary>The name as it is lettered, until that of the player's language has come.</summary>
    [SceneData] public Mesh? AppTitle { get; internal set; }

    /// <summary>Whether the page leaves out the name, since the scene behind it says it already.</summary>
    [SceneData] public bool DisableAppTitle { get; internal set; }

    [SceneData] public Color FooterTextColor { get; internal set; } = Color.White;
    [SceneData] public LocalizedStringDefinition? AppName { get; internal set; }
    [SceneData] public string ContentName { get; internal set; } = "";

    /// <summary>The scene that the game begins with.</summary>
    [SceneData] public SceneReference IntroScene { get; internal set; }

    [SceneData] public SceneReference TitleScene { get; internal set; }
    [SceneData] internal BuildScenesOptionsAsset? BuildScenes { get; set; }

    public List<SceneReference>? Scenes => BuildScenes.OrNull()?.Scenes;
}

public sealed partial class BuildScenesOptionsAsset : DataAsset
{
    [SceneData] public List<SceneReference> Scenes { get; internal set; } = [];
}

public static class StandaloneStoreOptionsUtil
{
    /// <summary>The options of the product as it is sold; null in a build without any.</summary>
    public static StandaloneStoreOptionsAsset? GetCurrentOptions() =>
        PlatformSettingsMultiplexer.Instance?.GetTemplate()?.Find<StandaloneStoreOptions>()?.Options.OrNull();
}
