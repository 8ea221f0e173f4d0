namespace DezoApp;

/// <summary>Beside a camera: shows a picture of this size whole on every screen, and on a wider or higher one more of what lies around it.</summary>
public sealed partial class ViewFit : Component
{
    Cached<Camera> m_Camera;

    /// <summary>In scene units.</summary>
    [SceneData] public Vector2 Size { get; set; } = new(12.8f, 8);

    /// <summary>What stays where it is when more is seen: 0 the lower edge of the picture, 1 the upper one.</summary>
    [SceneData] public float Hold { get; set; } = 0.5f;

    protected override void Enabled() => Fit();
    protected override void Update() => Fit();

    void Fit()
    {
        if (m_Camera.Get(this, static self => self.Find<Camera>()) is { } camera)
        {
            float more = Math.Max(0, Size.X / camera.Aspect - Size.Y);
            camera.OrthographicSize = (Size.Y + more) / 2;
            Transform.LocalPosition = new(0, more * (0.5f - Hold), Transform.LocalPosition.Z);
        }
    }
}
