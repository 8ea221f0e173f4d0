namespace Desktop;

/// <summary>
/// What is seen when the game can't show any scene of its own, not even the one that says so: a picture out of the program itself. With
/// a touch, a child tries again.
/// </summary>
sealed class BrokenGame : Component
{
    const string PictureFile = "broken-game.png";

    /// <summary>How many seconds pass before a touch counts. Until then it is still meant for what was there before.</summary>
    const float Pause = 1;

    /// <summary>The wall behind the picture, which goes on around it.</summary>
    static readonly Color s_Wall = Color.Parse("#D9E9DF");

    readonly Mesh m_Sheet = Primitives.Create(Primitive.Quad);
    readonly Material m_Picture = new(Shaders.Textured, PictureFile) { MainTexture = ReadPicture() };
    readonly float m_Start = Clock.Now;

    /// <summary>Whether somebody wants to try again.</summary>
    public bool IsOver { get; private set; }

    public static BrokenGame Show()
    {
        SceneObject home = new("broken game");
        home.Add<Camera>().Background = s_Wall;
        return home.Add<BrokenGame>();
    }

    protected override void Update()
    {
        if (Clock.Now - m_Start < Pause)
            return;
        foreach (Finger finger in Input.Fingers)
            IsOver |= finger.Phase == FingerPhase.Began;
        IsOver |= Input.Mouse.WentDown || Input.WentDown(KeyCode.Return) || Input.WentDown(KeyCode.Space);
    }

    protected override void AfterRender(Camera camera)
    {
        Texture picture = m_Picture.MainTexture!;
        float wider = (float)DeviceProfile.Current.Screen.Width / DeviceProfile.Current.Screen.Height * picture.Height / picture.Width;
        Pen.Mesh(m_Sheet, Matrix4x4.CreateScale(2 / Math.Max(wider, 1), 2 * Math.Min(wider, 1), 1), m_Picture, Matrix4x4.Identity);
    }

    static Texture? ReadPicture()
    {
        using Stream stream = typeof(BrokenGame).Assembly.GetManifestResourceStream(PictureFile)!;
        byte[] bytes = new byte[stream.Length];
        stream.ReadExactly(bytes);
        return ImageFile.Read(bytes);
    }
}
