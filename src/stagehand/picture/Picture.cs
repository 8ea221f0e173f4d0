using Stagehand.UI;

namespace Stagehand;

/// <summary>
/// What is seen of a session: its cameras and renderers, and the target that becomes the window. Without a graphics card all
/// of it works just the same, except that nothing is drawn.
/// </summary>
public sealed class Picture
{
    const int SmoothSamples = 4;

    /// <summary>How many cameras can draw inside each other's callbacks.</summary>
    const int MostNested = 8;

    readonly GraphicsDevice m_Device;
    readonly MeshBatch m_Batch;
    readonly RendererList m_Renderers = new();
    readonly List<Camera> m_Cameras = [];
    readonly DeviceScreen m_Size;
    RenderTexture m_Screen;
    RenderTexture? m_Target;
    PixelRect m_Area;
    Matrix4x4 m_SceneToClip;
    int m_Nested;
    bool m_HasSkippedScreen;

    internal Picture(GraphicsDevice device, DeviceScreen size)
    {
        m_Device = device;
        m_Size = size;
        m_Batch = new MeshBatch(device);
        m_Screen = MakeScreen();
        ActiveTarget = null;
    }

    /// <summary>
    /// Told once everything on the screen has been drawn, canvases included: what a <see cref="Pen"/> adds now lies over all of it. While
    /// nobody looks at the screen it is told only for a picture that is captured.
    /// </summary>
    public event Action? ScreenDrawn;

    /// <summary>The width of the screen in pixels.</summary>
    public int Width => m_Size.Width;
    public int Height => m_Size.Height;

    /// <summary>False while nobody looks: cameras then draw only into targets of their own. Everything else goes on.</summary>
    public bool DrawsScreen { get; set; } = true;

    /// <summary>Whether edges on the screen are smooth, which takes a machine without a graphics card twice as long.</summary>
    public bool HasSmoothEdges { get; set; } = true;

    internal CallbackList AfterRender { get; } = new(Callbacks.AfterRender, Component.CallAfterRender);
    internal RenderTexturePool Pool { get; } = new();
    internal Camera? CurrentCamera { get; private set; }
    internal Camera? MainCamera => m_Cameras.Find(static camera => camera.SceneObject.Tag == "MainCamera");

    /// <summary>The target that is drawn into; null is the screen. Whoever sets it draws into all of it.</summary>
    internal RenderTexture? ActiveTarget
    {
        get => m_Target.OrNull();
        set
        {
            RenderTexture target = value ?? m_Screen;
            SetTarget(value, new(0, 0, target.Width, target.Height));
        }
    }

    /// <summary>The part of the target in which drawing shows, in its pixels, until another target is set; null is all of it.</summary>
    internal Rect? Clip { set => m_Batch.Clip = value is { } area ? PixelRect.Around(area) : null; }

    internal Matrix4x4 CurrentSceneToClip => CurrentCamera is null ? PixelsToClip : m_SceneToClip;

    internal Matrix4x4 PixelsToClip => Camera.Orthographic(m_Area.X, m_Area.X + m_Area.Width, m_Area.Y, m_Area.Y + m_Area.Height, -1000, 1000);

    /// <summary>Puts the latest picture into the window. That can be repeated until there is a new one.</summary>
    public void Present(int width, int height)
    {
        m_Batch.Flush();
        m_Device.Present(m_Screen.SurfaceOn(m_Device), width, height);
    }

    /// <summary>A copy of the latest frame, which is drawn for it if nobody was meant to see it.</summary>
    public Texture Capture()
    {
        if (m_HasSkippedScreen && m_Device.IsDrawing && CurrentCamera is null)
            DrawSkippedScreen();
        Texture copy = new(m_Screen.Width, m_Screen.Height, "screen");
        copy.SetPixels(m_Screen.GetPixels());
        return copy;
    }

    internal void DrawFrame()
    {
        m_Device.FreeDropped();
        Pool.Trim();
        m_Renderers.BeginFrame();
        FollowScreen();
        SortCameras();
        m_HasSkippedScreen = !DrawsScreen;
        for (int i = 0; i < m_Cameras.Count; i++)
            Render(m_Cameras[i]);
        DrawOverCameras();
    }

    void DrawOverCameras()
    {
        ActiveTarget = null;
        CanvasUpdates.Current.DrawScreen();
        if (IsDrawing)
            Log.GuardEach(ScreenDrawn, static handler => handler());
        ActiveTarget = null;
    }

    void DrawSkippedScreen()
    {
        bool draws = DrawsScreen;
        RenderTexture? target = m_Target;
        PixelRect area = m_Area;
        (DrawsScreen, m_HasSkippedScreen) = (true, false);
        FollowScreen();
        // Cameras with a target of their own have drawn, and may have added to what was there.
        for (int i = 0; i < m_Cameras.Count; i++)
        {
            if (m_Cameras[i].Target is null)
                Render(m_Cameras[i]);
        }
        DrawOverCameras();
        SetTarget(target, area);
        DrawsScreen = draws;
    }

    internal void EndFrame() => m_Renderers.EndFrame();

    /// <summary>Gives back what the card holds for the session.</summary>
    internal void End()
    {
        Pool.Clear();
        m_Screen.DestroyNow();
        m_Device.FreeDropped();
    }

    internal void Render(Camera camera)
    {
        // Its target has been destroyed; what was meant for it must not end up on the screen.
        if (camera.Target is { IsGone: true })
            return;
        if (m_Nested == MostNested)
            throw new EngineException($"Camera '{camera.Name}' draws inside {MostNested} others; an AfterRender that lets a camera draw is called for that one, too, and has to ask which it was.");
        m_Nested++;
        (Camera? Camera, RenderTexture? Target, PixelRect Area, Matrix4x4 SceneToClip) outer = (CurrentCamera, m_Target, m_Area, m_SceneToClip);
        CurrentCamera = camera;
        SetTarget(camera.Target, PixelRect.Around(camera.PixelArea));
        Matrix4x4 sceneToCamera = camera.SceneToCamera;
        m_SceneToClip = sceneToCamera * camera.Projection;
        m_Renderers.Look(camera, sceneToCamera, m_SceneToClip);
        if (IsDrawing)
            DrawSeen(camera);
        AfterRender.Run();
        CurrentCamera = outer.Camera;
        m_SceneToClip = outer.SceneToClip;
        SetTarget(outer.Target, outer.Area);
        m_Nested--;
    }

    void DrawSeen(Camera camera)
    {
        try
        {
            if (camera.Clear != CameraClear.Nothing)
                m_Device.Clear(camera.Clear == CameraClear.Color ? Premultiplied(camera.Background) : null);
            m_Batch.LookThrough(m_SceneToClip);
            m_Renderers.AddSeenTo(m_Batch);
            m_Batch.Flush();
        }
        catch (Exception exception)
        {
            // A frame with a gap is better than no game.
            Log.Exception(exception, camera);
            m_Batch.Forget();
        }
    }

    internal void Submit(in SubmittedMesh mesh) => m_Renderers.Submit(mesh);

    internal void Draw(Mesh mesh, in Matrix4x4 localToScene, Material material, in Matrix4x4 sceneToClip, PropertyBlock? properties)
    {
        if (!IsDrawing)
            return;
        m_Batch.LookThrough(sceneToClip);
        m_Batch.Add(mesh, localToScene, material, properties, Vector4.One);
        // The caller may change the properties for his next mesh; those that lie in the vertices are safe already.
        if (material.Shader.Program.Uniforms.Length > 0)
            m_Batch.Flush();
    }

    internal void Clear(Color color)
    {
        m_Batch.Flush();
        if (IsDrawing)
            m_Device.Clear(Premultiplied(color));
    }

    internal void Read(RenderTexture target, in PixelRect area, Span<Color32> pixels)
    {
        m_Batch.Flush();
        m_Device.Read(target.SurfaceOn(m_Device), area, pixels);
        foreach (ref Color32 pixel in pixels)
            pixel = Straight(pixel);
    }

    internal void Join(Camera camera) => m_Cameras.Add(camera);
    internal void Leave(Camera camera) => m_Cameras.Remove(camera);
    internal void Join(Renderer renderer) => m_Renderers.Add(renderer);
    internal void Leave(Renderer renderer) => m_Renderers.Remove(renderer);
    internal void ForgetTints() => m_Renderers.ForgetTree();

    /// <summary>Whether anything will be seen of what is drawn into the active target.</summary>
    bool IsDrawing => m_Device.IsDrawing && (DrawsScreen || m_Target is not null);

    void SetTarget(RenderTexture? target, in PixelRect area)
    {
        m_Batch.Flush();
        m_Batch.Clip = null;
        (m_Target, m_Area) = (target, area);
        m_Batch.TargetHeight = area.Height;
        m_Device.SetTarget((target.OrNull() ?? m_Screen).SurfaceOn(m_Device), area);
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

    int ScreenSamples => HasSmoothEdges ? SmoothSamples : 1;

    // Takes over a new size of the screen. Only between frames: until the next one is drawn, the window shows the last picture at that size.
    void FollowScreen()
    {
        if ((m_Screen.Width, m_Screen.Height, m_Screen.Samples) != (Width, Height, ScreenSamples))
        {
            m_Screen.DestroyNow();
            m_Screen = MakeScreen();
        }
        ActiveTarget = null;
    }

    RenderTexture MakeScreen() => new(Width, Height, ScreenSamples, "screen");

    static Vector4 Premultiplied(Color color) => new(color.R * color.A, color.G * color.A, color.B * color.A, color.A);

    static Color32 Straight(Color32 c) => c.A is 0 or 255
        ? c
        : new((byte)Math.Min(255, (c.R * 255 + c.A / 2) / c.A), (byte)Math.Min(255, (c.G * 255 + c.A / 2) / c.A), (byte)Math.Min(255, (c.B * 255 + c.A / 2) / c.A), c.A);
}
