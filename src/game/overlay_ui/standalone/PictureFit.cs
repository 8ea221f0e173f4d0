using DezoApp;

namespace StandaloneStore;

/// <summary>
/// Lets what stands on a page lie over the same things of the scene below it on every screen: a picture of this size is seen
/// whole, as by a camera that fits it.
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
