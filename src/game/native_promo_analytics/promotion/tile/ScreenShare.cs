using DezoLayout;

namespace DezoBiz;

/// <summary>On an artboard that counts in pixels: what is below takes the same share of every screen's height.</summary>
public sealed partial class ScreenShare : LayoutComponent
{
    /// <summary>The height of the screen for which it was drawn.</summary>
    [SceneData] public float DrawnFor { get; set; } = 800;

    public override void Apply()
    {
        if (FindAbove<Artboard>() is { } artboard)
            Transform.LocalScale = new(artboard.Size.Y / DrawnFor);
    }
}
