namespace DezoApp.Content;

/// <summary>By this, whoever works on a content finds it by its name, also when no stage of the title leads there.</summary>
public sealed partial class NamedContent : DataAsset
{
    public const string Folder = "Contents";

    [SceneData] public ContentInfo? ContentInfo { get; internal set; }
}
