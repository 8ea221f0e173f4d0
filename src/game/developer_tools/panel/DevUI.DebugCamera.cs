namespace DezoDebug;

// A small picture in a corner, of whatever a developer wants to keep in sight.
public sealed partial class DevUI
{
    const float CameraSeconds = 0.25f;

    Camera? m_DebugCamera;
    Vector3 m_DebugCameraSpeed;

    /// <summary>What the debug camera follows. Without it there is no picture.</summary>
    public Transform? DebugCameraTarget { get; set; }

    /// <summary>The camera that shows its target in a corner of the screen, made on first use.</summary>
    public Camera DebugCamera
    {
        get
        {
            if (m_DebugCamera.Exists())
                return m_DebugCamera;
            m_DebugCamera = new SceneObject("DevUI Debug Camera", SceneObject).Add<Camera>();
            (m_DebugCamera.Depth, m_DebugCamera.IsEnabled) = (1000, false);
            if (Target is { } target)
                m_DebugCamera.Transform.Position = target.Position - Vector3.UnitZ;
            return m_DebugCamera;
        }
    }

    Transform? Target => DebugCameraTarget is { SceneObject.IsGone: false } target ? target : null;

    public static void LookAt(Transform? targetTransform) => Current?.DebugCameraTarget = targetTransform;

    /// <summary>The transform of a scene object or component; nothing else has one.</summary>
    public static Transform? GetObjectTransform(object? item) => item.OrNull() switch
    {
        SceneObject sceneObject => sceneObject.Transform,
        Component component => component.Transform,
        _ => null,
    };

    /// <summary>The corner away from the window, in parts of the screen from its lower left corner.</summary>
    public static Rect GetDebugCameraRect(WindowLocation windowDockLocation) => windowDockLocation switch
    {
        WindowLocation.Top => new(0, 0, 0.25f, 0.25f),
        WindowLocation.Bottom => new(0.75f, 0.75f, 0.25f, 0.25f),
        WindowLocation.Left => new(0.75f, 0, 0.25f, 0.25f),
        _ => new(0, 0.75f, 0.25f, 0.25f),
    };

    void FollowDebugCameraTarget()
    {
        if (Target is not { } target)
        {
            if (m_DebugCamera is { IsGone: false, IsEnabled: true })
                m_DebugCamera.IsEnabled = false;
            return;
        }
        Camera camera = DebugCamera;
        camera.IsEnabled = true;
        camera.Viewport = GetDebugCameraRect(WindowDockLocation);
        Vector3 goal = target.Position - 5 * Vector3.UnitZ;
        camera.Transform.Position = Smoothing.Follow(camera.Transform.Position, goal, ref m_DebugCameraSpeed, CameraSeconds, Clock.Delta);
    }
}
