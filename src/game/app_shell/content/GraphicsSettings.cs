namespace DezoApp.Content;

/// <summary>For tools that build a content. The game itself has all of its shaders.</summary>
public sealed partial class GraphicsSettings : DataAsset
{
    [SceneData] internal ContentInfo? m_ContentInfo;

    /// <summary>By name.</summary>
    [SceneData] public string[] AlwaysIncludedShaders { get; set; } = [];
}
