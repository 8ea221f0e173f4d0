namespace DezoApp;

/// <summary>Lets the camera beside it show a picture whole on every screen, and on a wider or higher one more of what lies around it.</summary>
/// <remarks>Runs before all that measure what the camera sees.</remarks>
[FrameOrder(-100)]
public sealed partial class ViewFit : Component
{
    /// <summary>The size of the picture, in scene units.</summary>
    [SceneData] public Vector2 Size { get; set; } = new(12.8f, 8);

    /// <summary>The size of a larger picture, which is shown in its place wherever the screen has room for all of that.</summary>
    [SceneData] public Vector2 LargerSize { get; set; }

    /// <summary>The size of the picture on a screen that is higher than wide, if it is another one there.</summary>
    [SceneData] public Vector2 UprightSize { get; set; }

    /// <summary>How much of the scene may be seen at most, in scene units. On a screen that would show more, the camera comes closer.</summary>
    [SceneData] public Vector2 Most { get; set; } = new(float.MaxValue);

    /// <summary>What stays where it is when more is seen: 0 the lower edge of the picture, 1 the upper one.</summary>
    [SceneData] public float Hold { get; set; } = 0.5f;

    [Find] partial Camera? Camera { get; }

    protected override void Enabled() => Fit();
    protected override void Update() => Fit();

    void Fit()
    {
        if (Camera is not { } camera)
            return;
        Vector2 size = UprightSize != default && UprightPlace.IsUpright ? UprightSize : LargerSize != default && LargerSize.X / camera.Aspect <= Most.Y ? LargerSize : Size;
        float height = Math.Min(Math.Max(size.Y, size.X / camera.Aspect), Math.Min(Most.Y, Most.X / camera.Aspect));
        camera.OrthographicSize = height / 2;
        Transform.LocalPosition = new(0, (height - size.Y) * (0.5f - Hold), Transform.LocalPosition.Z);
    }
}
