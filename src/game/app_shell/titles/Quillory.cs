namespace Quillory;

public sealed partial class ContentInfo : DezoApp.Content.ContentInfo
{
    public override void OnProjectNavigatorWillActivateContent()
    {
        base.OnProjectNavigatorWillActivateContent();
        Clock.TargetFrameRate = 60;
    }
}

public sealed class LayerMask : DezoApp.Titles.AbstractLayerMask<LayerMask, ContentInfo>, DezoApp.Titles.IHasResourcePath
{
    public static string ResourcePath => "Quillory/ContentInfo";
}
