namespace DezoApp.Content;

/// <summary>The names that a content has for layers and tags.</summary>
public sealed partial class TagManager : DataAsset
{
    [SceneData] internal ContentInfo? m_ContentInfo;

    /// <summary>The names of the layers, by number; null for one without a name.</summary>
    [SceneData] public string?[] Layers { get; internal set; } = [];

    [SceneData] public string[] Tags { get; internal set; } = [];

    protected override void Reset()
    {
        Layers = new string?[LayerCollisionMatrix.Layers];
        Layers[0] = "Default";
        Layers[1] = "TransparentFX";
        Layers[2] = "Ignore Raycast";
        Layers[4] = "Water";
        Layers[5] = "UI";
        Tags = [];
    }
}
