namespace DezoApp;

/// <summary>
/// Shows a thing beside the picture only where the screen has room for all of it. It stands on the object of the camera that sees the thing.
/// </summary>
/// <remarks>Runs after the camera has been fitted to the screen.</remarks>
[FrameOrder(-95)]
public sealed partial class SeenWhole : Component
{
    [SceneData] public partial SceneObject? Thing { get; set; }

    /// <summary>How far the thing reaches to the side from the middle of the picture, in scene units.</summary>
    [SceneData] public float Reach { get; set; }

    [Find] partial Camera? Camera { get; }

    protected override void Enabled() => Update();

    protected override void Update()
    {
        if (Camera is { } camera)
            Thing?.IsActive = camera.OrthographicSize * camera.Aspect >= Reach;
    }
}
