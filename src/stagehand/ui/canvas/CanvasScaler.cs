namespace Stagehand.UI;

/// <summary>Beside a canvas: lets a page that was made for one screen fill every other.</summary>
public sealed partial class CanvasScaler : Component
{
    /// <summary>The size that the page was made for, in units of the canvas.</summary>
    [SceneData] public Vector2 ReferenceSize { get; set; } = new(1280, 800);

    /// <summary>Whether the canvas always has the reference width (0), the reference height (1), or something between.</summary>
    [SceneData] public float Match { get; set; } = 0.5f;

    /// <summary>Pixels for each unit on a screen of that size.</summary>
    public float ScaleFor(Vector2 pixels)
    {
        Vector2 scale = pixels / Vector2.Max(ReferenceSize, Vector2.One);
        // Between the two in equal steps of doubling, so that twice as wide and half as high cancel out.
        return MathF.Pow(scale.X, 1 - Match) * MathF.Pow(scale.Y, Match);
    }

    protected override void Enabled() => Find<Canvas>()?.FitView();
}
