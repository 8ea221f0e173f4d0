using System.Collections;

namespace DezoDrawing;

/// <summary>
/// Holds a painting, and shows it on the renderer beside it: a quad that covers what its camera sees. Whoever draws adds to what is
/// there, so nothing is ever drawn twice. A window that changes its size costs nothing of the picture.
/// </summary>
public sealed partial class DrawingSurface : Component
{
    public enum StartMode { InitializeSurfaceAndRenderTexture, InitializeSurface, None }

    /// <summary>The factor by which a picture that has to grow becomes larger than it must: each time that it grows, its lines become a little softer.</summary>
    const float Reserve = 1.4f;
    const float Tolerance = 1.001f;

    readonly PropertyBlock m_Properties = new();
    float m_PixelsPerUnit;

    /// <summary>The camera through which touches are seen. It needn't be on.</summary>
    [SceneData] public partial Camera? Camera { get; set; }

    /// <summary>The colour of an empty picture.</summary>
    [SceneData] public Color Color { get; set; } = Color.White;

    [SceneData] public StartMode StartupMode { get; set; }

    [Find] public partial Renderer? Renderer { get; }

    public RenderTexture? RenderTexture { get => field.OrNull(); private set; }

    /// <summary>A copy of the painting, since a device that sleeps might forget the picture; there only while the game is paused.</summary>
    public Texture? TemporaryTexture { get => field.OrNull(); private set; }

    /// <summary>A number that grows whenever somebody draws.</summary>
    public int Changes { get; private set; }

    /// <summary>The width and height in the space of the object above, where lines have their points.</summary>
    public Vector2 Size => Transform.LocalScale.AsVector2();

    /// <summary>Runs a block that draws, and what it draws goes into the picture.</summary>
    public void Invoke(Action? block) => Invoke(block, static block => block?.Invoke());

    /// <summary>
    /// Runs a block that draws into the picture, and hands it a value, so that a block that runs in every frame allocates nothing.
    /// </summary>
    public void Invoke<T>(T with, Action<T> block)
    {
        Changes++;
        RenderTexture? outer = RenderTexture.Active;
        RenderTexture.Active = RenderTexture;
        try
        {
            block(with);
        }
        finally
        {
            RenderTexture.Active = outer;
        }
    }

    public void Clear()
    {
        if (RenderTexture is not null)
            Invoke(() => Pen.Clear(Color));
    }

    /// <summary>Returns an opaque copy of the picture, which belongs to the caller; none without a picture.</summary>
    public Texture? SaveToTexture2D()
    {
        if (RenderTexture is not { } picture)
            return null;
        Color32[] pixels = picture.GetPixels();
        foreach (ref Color32 pixel in pixels.AsSpan())
            pixel = pixel with { A = 255 };
        return ToTexture(picture, pixels);
    }

    /// <summary>Shows another picture in place of the painting, as large as the surface. One that is finer than the screen stays so.</summary>
    public void Load(Texture picture)
    {
        if (RenderTexture is not { } target)
            return;
        if (!Covers(target.Width, picture.Width))
        {
            m_PixelsPerUnit = picture.Width / Size.X;
            target.DestroyNow();
            Show(target = MakeTexture());
        }
        Pen.Copy(picture, target);
    }

    public void InitializeSurfaceAndRenderTexture()
    {
        if (Camera is null)
            return;
        InitializeSurface();
        CreateRenderTexture();
    }

    public void InitializeSurface()
    {
        if (Camera is { } camera)
            Transform.LocalScale = new(SeenBy(camera), 1);
        else
            Log.Warning("Cannot initialize DrawingSurface without a camera", this);
    }

    /// <summary>Begins an empty picture, as fine as the screen.</summary>
    public void CreateRenderTexture()
    {
        DestroyRenderTexture();
        m_PixelsPerUnit = PixelsPerUnit(Size);
        Show(MakeTexture());
        Clear();
    }

    public void DestroyRenderTexture()
    {
        RenderTexture?.DestroyNow();
        RenderTexture = null;
    }

    public void SaveToTemporaryTexture()
    {
        if (RenderTexture is not { } picture)
            return;
        TemporaryTexture?.DestroyNow();
        TemporaryTexture = ToTexture(picture, picture.GetPixels());
    }

    public void RestoreFromTemporaryTexture()
    {
        if (TemporaryTexture is not { } kept)
            return;
        Load(kept);
        kept.DestroyNow();
        TemporaryTexture = null;
    }

    protected override void Start()
    {
        if (StartupMode == StartMode.InitializeSurfaceAndRenderTexture)
            InitializeSurfaceAndRenderTexture();
        else if (StartupMode == StartMode.InitializeSurface)
            InitializeSurface();
    }

    protected override void Update() => FollowScreen();

    protected override void Paused(bool isPaused)
    {
        if (isPaused)
            SaveToTemporaryTexture();
        else
            StartRoutine(RestoreNextFrame());
    }

    protected override void Destroyed()
    {
        DestroyRenderTexture();
        TemporaryTexture?.DestroyNow();
    }

    IEnumerator RestoreNextFrame()
    {
        yield return null;
        RestoreFromTemporaryTexture();
    }

    /// <summary>Lets the picture grow with the screen. It never shrinks: what a small window hides is there again when it is large.</summary>
    void FollowScreen()
    {
        if (RenderTexture is not { } old || Camera is not { } camera)
            return;
        Vector2 size = Size, seen = SeenBy(camera);
        float finest = PixelsPerUnit(seen);
        if (Covers(size.X, seen.X) && Covers(size.Y, seen.Y) && Covers(m_PixelsPerUnit, finest))
            return;
        Grow(old, size, new(Grown(size.X, seen.X), Grown(size.Y, seen.Y)), Grown(m_PixelsPerUnit, finest));
    }

    void Grow(RenderTexture old, Vector2 size, Vector2 larger, float finer)
    {
        Transform.LocalScale = new(larger, 1);
        m_PixelsPerUnit = finer;
        Show(MakeTexture());
        Clear();
        PropertyBlock painted = new();
        painted.SetTexture(ShaderProperty.MainTexture, old);
        Matrix4x4 place = Matrix4x4.CreateScale(new Vector3(size / larger * 2, 1));
        Invoke(() => Pen.Mesh(Primitives.Create(Primitive.Quad), place, new Material(Shaders.Textured), Matrix4x4.Identity, painted));
        old.DestroyNow();
    }

    static bool Covers(float has, float needed) => needed <= has * Tolerance;
    static float Grown(float has, float needed) => Covers(has, needed) ? has : needed * Reserve;

    void Show(RenderTexture picture)
    {
        RenderTexture = picture;
        m_Properties.SetTexture(ShaderProperty.MainTexture, picture);
        Renderer?.SetProperties(m_Properties);
    }

    RenderTexture MakeTexture()
    {
        Vector2 pixels = Size * Math.Min(m_PixelsPerUnit, Texture.MaxSize / Math.Max(Size.X, Size.Y));
        return new RenderTexture(Math.Max(1, (int)MathF.Round(pixels.X)), Math.Max(1, (int)MathF.Round(pixels.Y)), name: "painting");
    }

    /// <summary>How many pixels the screen has for each unit of a surface that just fits into it.</summary>
    static float PixelsPerUnit(Vector2 seen)
    {
        DeviceScreen screen = DeviceProfile.Current.Screen;
        return Math.Min(screen.Width / seen.X, screen.Height / seen.Y);
    }

    /// <summary>The width and height that a camera sees, in the space of the object above. That may have another scale, in which lines are finer.</summary>
    Vector2 SeenBy(Camera camera)
    {
        Vector2 seen = new Vector2(camera.Aspect, 1) * camera.OrthographicSize * 2;
        return Transform.Parent is { } above ? seen / above.Scale.AsVector2() : seen;
    }

    static Texture ToTexture(RenderTexture picture, Color32[] pixels)
    {
        Texture copy = new(picture.Width, picture.Height, picture.Name);
        copy.SetPixels(pixels);
        return copy;
    }
}
