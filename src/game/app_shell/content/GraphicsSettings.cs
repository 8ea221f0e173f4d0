namespace DezoApp.Content;

/// <summary>Says which shaders a content needs, for tools that build it. The game itself has all of them.</summary>
public sealed partial class GraphicsSettings : DataAsset
{
    [SceneData] internal ContentInfo? m_ContentInfo;

    [SceneData] public string[] AlwaysIncludedShaders { get; set; } = [];
}
