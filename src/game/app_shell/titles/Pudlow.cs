namespace Pudlow;

public sealed partial class ContentInfo : DezoApp.Content.ContentInfo;

public sealed class MainSceneController : DezoApp.Titles.AbstractMainSceneController;

public sealed class LayerMask : DezoApp.Titles.AbstractLayerMask<LayerMask, ContentInfo>, DezoApp.Titles.IHasResourcePath
{
    public static string ResourcePath => "Pudlow/ContentInfo";
}
