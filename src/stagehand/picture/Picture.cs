namespace Stagehand;

/// <summary>
/// What is seen of a session: its cameras and renderers, and the target that becomes the window. Without a graphics card all
/// of it works just the same, except that nothing is drawn.
/// </summary>
public sealed class Picture
{
    const int ScreenSamples = 4;
    readonly GraphicsDevice m_Device;
    readonly MeshBatch m_Batch;
    readonly RendererList m_Renderers = new();
    readonly List<Camera> m_Cameras = [];
    Component[] m_AfterRender = [];
    readonly DeviceScreen m_Size;
    RenderTexture m_Screen;

    internal Picture(GraphicsDevice device, DeviceScreen size)
    {
        m_Device = device;
        m_Batch = new MeshBatch(device);
        m_Size = size;
        m_Screen = MakeScreen();
    }

    /// <summary>Pixels of the screen.</summary>
    public int Width => m_Size.Width;
    public int Height => m_Size.Height;

    /// <summary>False while nobody looks: cameras then draw only into targets of their own. Everything else goes on.</summary>
    public bool DrawsScreen { get; set; } = true;

    internal RenderTexturePool Pool { get; } = new();
    internal Camera? CurrentCamera { get; private set; }
    internal Camera? MainCamera => m_Cameras.Find(static camera => camera.SceneObject.Tag == "MainCamera");

    internal RenderTexture? ActiveTarget
    {
        get => field.OrNull();
        set
        {
            m_Batch.Flush();
            field = value;
        }
    }

    /// <summary>Puts the latest picture into the window, as often as that likes.</summary>
    public void Present(int width, int height)
    {
        m_Batch.Flush();
        m_Device.Present(m_Screen.SurfaceOn(m_Device), width, height);
    }

    /// <summary>A copy of what the screen shows.</summary>
    public Texture Capture()
    {
        Texture copy = new(m_Screen.Width, m_Screen.Height, "screen");
        copy.SetPixels(m_Screen.GetPixels());
        return copy;
    }

    internal void DrawFrame()
    {
        m_Device.FreeDropped();
        Pool.Trim();
        FollowScreenSize();
        SortCameras();
        for (int i = 0; i < m_Cameras.Count; i++)
            Render(m_Cameras[i]);
        ActiveTarget = null;
    }

    internal void TellVisibility() => m_Renderers.TellVisibility();

    internal void Render(Camera camera)
    {
        (Camera? outerCamera, RenderTexture? outerTarget) = (CurrentCamera, ActiveTarget);
        CurrentCamera = camera;
        ActiveTarget = camera.Target;
        Matrix4x4 sceneToCamera = camera.SceneToCamera, sceneToClip = sceneToCamera * camera.Projection;
        ReadOnlySpan<Renderer> seen = m_Renderers.Look(camera.Layers, sceneToCamera, sceneToClip);
        if (m_Device.IsDrawing && (DrawsScreen || camera.Target is not null))
        {
            SetTarget(camera.PixelArea);
            if (camera.Clear != CameraClear.Nothing)
                m_Device.Clear(camera.Clear == CameraClear.Color ? Premultiplied(camera.Background) : null);
            m_Batch.LookThrough(sceneToClip);
            foreach (Renderer renderer in seen)
                m_Batch.Add(renderer.VisibleMesh!, renderer.Placement, renderer.SharedMaterial!, renderer.Properties);
            m_Batch.Flush();
        }
        // The list is a new one whenever it changes, so this walk goes on undisturbed.
        foreach (Component component in m_AfterRender)
        {
            if (component.IsOn)
                component.Guard(Component.CallAfterRender);
        }
        ActiveTarget = outerTarget;
        CurrentCamera = outerCamera;
    }

    internal Color32[] Read(RenderTexture target, in PixelRect area)
    {
        m_Batch.Flush();
        Color32[] pixels = new Color32[area.Width * area.Height];
        m_Device.Read(target.SurfaceOn(m_Device), area, pixels);
        foreach (ref Color32 pixel in pixels.AsSpan())
            pixel = Straight(pixel);
        return pixels;
    }

    internal void Join(Camera camera) => m_Cameras.Add(camera);
    internal void Leave(Camera camera) => m_Cameras.Remove(camera);
    internal void Join(Renderer renderer) => m_Renderers.Add(renderer);
    internal void Leave(Renderer renderer) => m_Renderers.Remove(renderer);
    internal void JoinAfterRender(Component component) => m_AfterRender = [.. m_AfterRender, component];
    internal void LeaveAfterRender(Component component) => m_AfterRender = [.. m_AfterRender.Where(other => other != component)];

    void FollowScreenSize()
    {
        if (m_Screen.Width == Width && m_Screen.Height == Height)
            return;
        m_Screen.DestroyNow();
        m_Screen = MakeScreen();
    }

    void SetTarget(Rect area)
    {
        PixelRect pixels = new((int)MathF.Round(area.X), (int)MathF.Round(area.Y), (int)MathF.Round(area.Width), (int)MathF.Round(area.Height));
        m_Device.SetTarget((ActiveTarget ?? m_Screen).SurfaceOn(m_Device), pixels);
    }

    // Mostly in order already; cameras of one depth keep the order in which they were switched on.
    void SortCameras()
    {
        for (int i = 1; i < m_Cameras.Count; i++)
        {
            for (int at = i; at > 0 && m_Cameras[at].Depth < m_Cameras[at - 1].Depth; at--)
                (m_Cameras[at], m_Cameras[at - 1]) = (m_Cameras[at - 1], m_Cameras[at]);
        }
    }

    RenderTexture MakeScreen() => new(Width, Height, ScreenSamples, "screen");

    static Vector4 Premultiplied(Color color) => new(color.R * color.A, color.G * color.A, color.B * color.A, color.A);

    static Color32 Straight(Color32 c) => c.A is 0 or 255
        ? c
        : new((byte)Math.Min(255, (c.R * 255 + c.A / 2) / c.A), (byte)Math.Min(255, (c.G * 255 + c.A / 2) / c.A), (byte)Math.Min(255, (c.B * 255 + c.A / 2) / c.A), c.A);
}
