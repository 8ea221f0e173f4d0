using DezoNavigation.Depth;

namespace PaperTheatre.Meadow;

public sealed partial class ContentInfo : DezoApp.Content.ContentInfo
{
    /// <summary>
    /// Lets layers make room for each other again. The scene has ended that on its way out, but friends in their dressing room are made of
    /// layers, too.
    /// </summary>
    public override void OnProjectNavigatorDidDeactivateContent()
    {
        base.OnProjectNavigatorDidDeactivateContent();
        LayerRootHelper.OnProjectNavigatorDidDeactivateContent();
    }
}
