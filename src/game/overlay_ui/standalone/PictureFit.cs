using DezoApp;

namespace StandaloneStore;

/// <summary>
/// Scales its object so that a picture of a certain size is seen whole on the page, as by a camera that fits it. What stands on the object
/// then lies over the same things of the scene below on every screen.
/// </summary>
[FrameOrder(-100)]
public sealed partial class PictureFit : Component
{
    [SceneData] public Vector2 Size { get; set; } = new(1280, 800);

    /// <summary>The size of the picture on a screen that is higher than wide, if it is another one there.</summary>
    [SceneData] public Vector2 UprightSize { get; set; }

    protected override void Enabled() => Update();

    protected override void Update()
    {
        if (Transform.Parent is not { } page || page.Rect.Size is not { X: > 0, Y: > 0 } room)
            return;
        Vector2 size = UprightSize != default && UprightPlace.IsUpright ? UprightSize : Size;
        float scale = Math.Min(room.X / size.X, room.Y / size.Y);
        if (Transform.LocalScale.X != scale)
            Transform.LocalScale = new(scale, scale, 1);
    }
}
