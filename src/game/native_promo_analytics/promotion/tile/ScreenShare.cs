using DezoLayout;

namespace DezoBiz;

/// <summary>Gives what is below it the same share of every screen, on an artboard that counts in pixels.</summary>
public sealed partial class ScreenShare : LayoutComponent
{
    /// <summary>The size in pixels of the screen for which everything below was drawn.</summary>
    [SceneData] public Vector2 DrawnFor { get; set; } = new(1280, 800);

    public override void Apply()
    {
        if (FindAbove<Artboard>() is not { } artboard)
            return;
        Vector2 share = artboard.Size / DrawnFor;
        Transform.LocalScale = new(MathF.Min(share.X, share.Y));
    }
}
