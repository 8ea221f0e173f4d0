using DezoLayout;

namespace DezoBiz;

/// <summary>On an artboard that counts in pixels: what is below takes the same share of every screen.</summary>
public sealed partial class ScreenShare : LayoutComponent
{
    /// <summary>The screen for which it was drawn.</summary>
    [SceneData] public Vector2 DrawnFor { get; set; } = new(1280, 800);

    public override void Apply()
    {
        if (FindAbove<Artboard>() is not { } artboard)
            return;
        Vector2 share = artboard.Size / DrawnFor;
        Transform.LocalScale = new(MathF.Min(share.X, share.Y));
    }
}
