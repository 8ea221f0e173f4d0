namespace DezoApp;

/// <summary>Beside a camera: shows a picture of this size whole on every screen, and on a wider or higher one more of what lies around it.</summary>
public sealed partial class ViewFit : Component
{
    Cached<Camera> m_Camera;

    /// <summary>In scene units.</summary>
    [SceneData] public Vector2 Size { get; set; } = new(12.8f, 8);

    protected override void Enabled() => Fit();
    protected override void Update() => Fit();

    void Fit()
    {
        if (m_Camera.Get(this, static self => self.Find<Camera>()) is { } camera)
            camera.OrthographicSize = Math.Max(Size.Y, Size.X / camera.Aspect) / 2;
    }
}
