using DezoNavigation.Depth;

namespace PaperTheatre.Meadow;

public sealed partial class ContentInfo : DezoApp.Content.ContentInfo
{
    /// <summary>Its scene has stopped all layers on the way out. Friends in their dressing room are made of them, too.</summary>
    public override void OnProjectNavigatorDidDeactivateContent()
    {
        base.OnProjectNavigatorDidDeactivateContent();
        LayerRootHelper.OnProjectNavigatorDidDeactivateContent();
    }
}
