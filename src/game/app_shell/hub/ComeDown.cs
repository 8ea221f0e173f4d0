using DezoEasing;

namespace DezoApp;

/// <summary>Lets its object down on a cord from above all that the camera sees, a little after everybody else is there.</summary>
/// <remarks>Runs after the camera has been fitted to the screen.</remarks>
[FrameOrder(-95)]
public sealed partial class ComeDown : Component
{
    Vector3 m_Home;
    float m_Since;

    /// <summary>The seconds before the object begins to come down.</summary>
    [SceneData] public float Delay { get; set; } = 0.6f;
    [SceneData] public float Duration { get; set; } = 0.9f;

    /// <summary>How far above the upper edge of what the camera sees the object waits: at least as far as it hangs down.</summary>
    [SceneData] public float Height { get; set; } = 2;

    [SceneData] public partial Camera? Camera { get; set; }

    protected override void Wake()
    {
        m_Home = Transform.LocalPosition;
        // One that has come down already is switched off.
        if (IsEnabled)
            Show(0);
    }

    protected override void Copied(Component original)
    {
        if (original is ComeDown { IsOn: true } coming)
            Transform.LocalPosition = coming.m_Home;
    }

    protected override void Update()
    {
        m_Since += Clock.Delta;
        float part = Math.Clamp((m_Since - Delay) / Duration, 0, 1);
        Show(part);
        IsEnabled = part < 1;
    }

    void Show(float part)
    {
        Vector3 edge = Camera?.ViewportToScene(Vector3.One) ?? default;
        float start = (Transform.Parent?.ToLocalPoint(edge) ?? edge).Y + Height;
        Transform.LocalPosition = m_Home with { Y = Back.EaseOut(start, m_Home.Y, part) };
    }
}
