namespace PaperTheatre.Painting;

/// <summary>Keeps the camera that sees only the paper on the part of the screen where the scene's camera shows the paper.</summary>
/// <remarks>It runs after the scene's camera has taken its size.</remarks>
[FrameOrder(-80)]
public sealed partial class PaperView : Component
{
    [FindMain] partial Camera? Scene { get; }
    [Find] partial Camera? Camera { get; }

    protected override void Enabled() => Follow();
    protected override void Update() => Follow();

    void Follow()
    {
        if (Scene is not { } scene || Camera is not { } camera)
            return;
        Vector3 half = new(camera.OrthographicSize * camera.Aspect, camera.OrthographicSize, 0);
        Vector2 min = scene.SceneToViewport(Transform.Position - half).AsVector2(), max = scene.SceneToViewport(Transform.Position + half).AsVector2();
        camera.Viewport = new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }
}
