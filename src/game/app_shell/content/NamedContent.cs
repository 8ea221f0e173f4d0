namespace DezoApp.Content;

/// <summary>Leads to a content by its name, for whoever works on it, also when no stage of the title leads there.</summary>
public sealed partial class NamedContent : DataAsset
{
    public const string Folder = "Contents";

    [SceneData] public ContentInfo? ContentInfo { get; internal set; }
}
