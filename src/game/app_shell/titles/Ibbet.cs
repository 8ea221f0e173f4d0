using DezoNavigation.Depth;

namespace Ibbet;

/// <summary>Describes a title whose layers come in and leave without moving each other.</summary>
public sealed partial class ContentInfo : DezoApp.Content.ContentInfo
{
    public override void OnProjectNavigatorWillActivateContent()
    {
        base.OnProjectNavigatorWillActivateContent();
        LayerRootHelper.OnProjectNavigatorWillActivateContent();
    }

    public override void OnProjectNavigatorDidDeactivateContent()
    {
        base.OnProjectNavigatorDidDeactivateContent();
        LayerRootHelper.OnProjectNavigatorDidDeactivateContent();
    }
}

public sealed class SkinnyAppSceneController : DezoApp.Titles.AbstractMainSceneController;
