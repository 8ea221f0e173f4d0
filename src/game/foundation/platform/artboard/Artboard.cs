namespace DezoLayout;

/// <summary>
/// The rectangle that a scene is designed on; its upper left corner is the object's position. Its own camera shows all of its
/// height, and as much to the left and right as the screen has room for.
/// </summary>
public sealed partial class Artboard : LayoutComponent
{
    Cached<Camera> m_Camera;
    bool m_HasWarned;

    [SceneData] public Color32 BackgroundColor { get; set; }

    /// <summary>Whether the background covers what was drawn before.</summary>
    [SceneData] public bool BackgroundOpaque { get; set; }

    [SceneData] public int CameraDepth { get; set; }

    /// <summary>With <see cref="LockToLayer"/>, everything on the artboard is on this layer and the camera shows nothing else.</summary>
    [SceneData] public int Layer { get; set; }

    [SceneData] public bool LockToLayer { get; set; }
    [SceneData] public Vector2 Size { get; set; }

    public Camera Camera => m_Camera.Get(this, static artboard => artboard.GetCamera())!;
    public float Aspect => Size.X / Size.Y;

    /// <summary>What can be seen of the artboard.</summary>
    public Bounds Bounds => CalculateBounds(true);

    /// <summary>What can be seen of the artboard or, without the camera's aspect, what was designed.</summary>
    public Bounds CalculateBounds(bool useCameraAspect)
    {
        float size = Camera.OrthographicSize;
        float seen = VisibleAspect();
        float width = useCameraAspect ? seen : Aspect;
        return new(Transform.Position + new Vector3(size * Aspect, -size, 0), new(size * width, size, 0));
    }

    public override void Apply()
    {
        Camera camera = Camera;
        camera.Background = BackgroundColor;
        camera.Clear = GetCameraClearFlags();
        camera.Depth = CameraDepth;
        camera.IsOrthographic = true;
        camera.OrthographicSize = GetCameraSize();
        camera.Transform.Position = GetCameraPosition();
        if (!LockToLayer)
            return;
        camera.Layers = 1u << (Layer & 31);
        MoveToLayer(SceneObject, Layer & 31);
    }

    public Vector3 GetCameraPosition() => Bounds.Center with { Z = Camera.Transform.Position.Z };
    public float GetCameraSize() => Size.Y * 0.5f;
    public CameraClear GetCameraClearFlags() => BackgroundOpaque ? CameraClear.Color : CameraClear.Masks;

    /// <summary>The artboard's camera: the first one on the object or below it, or a new one.</summary>
    public Camera GetCamera()
    {
        if (FindBelow<Camera>() is { } found)
            return found;
        SceneObject holder = new("Camera");
        holder.Transform.Position = new(0, 0, -10);
        holder.Transform.SetParent(Transform);
        Camera camera = holder.Add<Camera>();
        camera.Near = 1;
        return camera;
    }

    protected override void Reset()
    {
        base.Reset();
        BackgroundColor = Color32.White;
        BackgroundOpaque = true;
        CameraDepth = -1;
        Layer = 0;
        LockToLayer = true;
        Size = new(1136, 640);
    }

    /// <summary>The camera's aspect as the game is played: one that is played lying down is laid out so even while the device stands, since it will be turned back.</summary>
    float VisibleAspect()
    {
        DeviceScreen screen = DeviceProfile.Current.Screen;
        float aspect = Camera.Aspect;
        if (screen.RotatesToLandscapeLeft || screen.RotatesToLandscapeRight)
            return MathF.Max(aspect, 1 / aspect);
        if (screen.RotatesToPortrait || screen.RotatesToPortraitUpsideDown)
            return MathF.Min(aspect, 1 / aspect);
        // The aspect is asked for in every frame, and a title that is played standing rules out all rotations on purpose.
        if (!m_HasWarned)
            Log.Warning("Invalid auto rotation setting, camera aspect may not be correct.", this);
        m_HasWarned = true;
        return aspect;
    }

    static void MoveToLayer(SceneObject part, int layer)
    {
        if (!part.IsActive)
            return;
        part.Layer = layer;
        for (int i = 0; i < part.Transform.Children.Count; i++)
            MoveToLayer(part.Transform.Children[i].SceneObject, layer);
    }
}
