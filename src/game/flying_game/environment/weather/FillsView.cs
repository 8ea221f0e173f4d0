namespace Quillory.Environment.Weather;

/// <summary>
/// Lets particles be wherever the camera looks, however fast that moves on: those that it leaves behind come in again on the other side.
/// The system's own area and rate say how many there are; a wider screen gets more of them.
/// </summary>
public sealed partial class FillsView : Component
{
    /// <summary>How far beyond each edge of the picture the particles change sides, in metres, so that nobody sees it.</summary>
    const float Margin = 0.2f;

    Cached<Camera> m_Camera;

    [Find] public partial ParticleSystem? ParticleSystem { get; }

    /// <summary>Fits the system to the picture, and brings back particles that have left it. The camera has its place by now, and new particles come after this.</summary>
    protected override void LateUpdate()
    {
        if (ParticleSystem is not { IsStopped: false } system || m_Camera.Get(this, WeatherCamera.Of) is not { } camera)
            return;
        float depth = camera.SceneToViewport(Transform.Position).Z;
        Vector2 middle = camera.ViewportToScene(new(0.5f, 0.5f, depth)).AsVector2();
        Vector2 area = 2 * (camera.ViewportToScene(new(1, 1, depth)).AsVector2() - middle + new Vector2(Margin));
        system.Rate *= area.X * area.Y / (system.Area.X * system.Area.Y);
        system.Area = area;
        foreach (ref Particle particle in system.Living)
            particle.Position -= new Vector3(Vector2.Round((particle.Position.AsVector2() - middle) / area) * area, 0);
    }
}
