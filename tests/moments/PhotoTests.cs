using DezoPhoto;
using DezoPhoto.Presets;

namespace Tests.Moments;

/// <summary>Photos of a red field whose lower half is blue.</summary>
public sealed class PhotoTests : TestSession
{
    readonly Camera m_Eye;
    readonly PickyCamera m_Camera;
    readonly string m_Data;

    sealed class PickyCamera : PhotoCamera
    {
        public RenderTexture? Taken { get; private set; }

        protected override RenderTexture GetRenderTexture(int width, int height, int antiAliasing) => Taken = base.GetRenderTexture(width, height, antiAliasing);
    }

    public PhotoTests() : base(TestWindow.Take(), dataFolder: Directory.CreateTempSubdirectory("pictures").FullName)
    {
        m_Data = Session.Settings.DataFolder!;
        SceneObject eye = new("eye") { Tag = "MainCamera" }, ground = new("ground");
        eye.Transform.Position = new(3, 2, -10);
        m_Eye = eye.Add<Camera>();
        m_Eye.Background = new(1, 0, 0);
        (ground.Transform.Position, ground.Transform.LocalScale) = (new(3, -48, 0), new(100, 100, 1));
        ground.Add<MeshFilter>().SharedMesh = Primitives.Create(Primitive.Quad);
        ground.Add<MeshRenderer>().SharedMaterial = new Material(Shaders.VertexColor) { Color = new(0, 0, 1) };
        SceneObject photos = new("photos", eye);
        photos.Add<Camera>().Background = new(1, 0, 0);
        m_Camera = photos.Add<PickyCamera>();
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(m_Data, recursive: true);
    }

    static Mesh Logo()
    {
        // Twice as wide as high.
        Mesh logo = Primitives.Create(Primitive.Quad);
        logo.SetVertices([.. logo.Vertices.ToArray().Select(static vertex => vertex * new Vector3(2, 1, 1))]);
        return logo;
    }

    [Fact]
    public void A_photo_is_upright_and_carries_its_stamp()
    {
        MeshOverlayPreset stamp = new(PhotoPresetResolution.Low)
        {
            MeshAlignment = TextAlignment.LowerRight,
            MeshScale = 0.25f,
            Mesh = Logo(),
            Material = new(Shaders.OneColor) { Color = new(0, 1, 0) },
        };
        Texture? photo = null;
        m_Camera.TakePhoto(stamp.PhotoWidth, stamp.PhotoHeight, stamp.OnPostRender, taken => photo = taken);
        Assert.Null(photo);
        Tick();
        Color32[] pixels = photo!.GetPixels();
        Color32 At(int x, int y) => pixels[y * 512 + x];
        Color32 red = new(255, 0, 0);
        Color32 blue = new(0, 0, 255);
        Color32 green = new(0, 255, 0);
        // 128 by 64 pixels, 26 from the edges, wherever the camera stands.
        Assert.Equal([red, blue, blue, green, green, blue], [At(256, 400), At(256, 100), At(350, 58), At(365, 58), At(480, 30), At(490, 58)]);

        string file = CameraRoll.Save(photo, "lion.png")!;
        Assert.Equal(pixels, ImageFile.Read(File.ReadAllBytes(file))!.GetPixels());
    }

    [Fact]
    public void Targets_go_back_whoever_listens()
    {
        m_Camera.TakePhoto(64, 64, 2, null, null);
        Assert.Same(m_Camera.Taken, RenderTexture.Take(64, 64, 2));
        Assert.Throws<InvalidOperationException>(() => m_Camera.TakePhoto(32, 32, 2, static (_, _) => throw new InvalidOperationException(), null));
        Assert.Same(m_Camera.Taken, RenderTexture.Take(32, 32, 2));
        Assert.Null(m_Camera.RenderTarget);
        Assert.Null(m_Camera.Camera!.Target);
    }

    [Fact]
    public void However_often_somebody_asks_a_camera_has_one_flash()
    {
        int calls = 0;
        PhotoFlash flash = PhotoFlash.Create(m_Eye, 1, () => calls++);
        Tick(2);
        Assert.Equal(PhotoFlashState.White, flash.State);
        Assert.Equal(Color32.White, Session.Picture.Capture().GetPixels()[0]);
        for (int i = 0; i < 15; i++)
        {
            Assert.Same(flash, PhotoFlash.Create(m_Eye, 1, () => calls++));
            Tick();
        }
        Assert.Equal(PhotoFlashState.Fade, flash.State);
        Assert.Same(m_Camera.Camera, PhotoFlash.Create(m_Camera.Camera!, 1).Camera);
        Until("the flash is over", () => !flash.Exists(), limit: 0.4f);
        Assert.Equal(16, calls);
    }

    [Fact]
    public void No_picture_takes_the_place_of_another()
    {
        Texture small = Texture.Filled(2, 2, Color32.White);
        string?[] files = [CameraRoll.Save(small), CameraRoll.Save(small), CameraRoll.Save(small, "a.png"), CameraRoll.Save(small, "a.png")];
        Assert.Equal(4, files.Distinct().Count());
        Assert.Equal("a-2.png", Path.GetFileName(files[3]));
        Assert.Matches(@"^\d{4}-\d\d-\d\d-\d{6}\.\d{3}\.png$", Path.GetFileName(files[0]));
        Assert.Equal(4, Directory.GetFiles(m_Data, "*", SearchOption.AllDirectories).Length);
        foreach (string name in (ReadOnlySpan<string>)["../a.png", "/tmp/a.png", @"..\a.png", "", "..", "c:a.png"])
            Assert.Throws<ArgumentException>(() => CameraRoll.Save(small, name));
    }

    /// <summary>On a slow disk, the last of many would be written when the game is long over.</summary>
    [Fact]
    public void No_photo_waits_for_another()
    {
        Texture small = Texture.Filled(2, 2, Color32.White);
        BackgroundWork<string?> first, second;
        using (new StalledDisk(Path.Combine(CameraRoll.Folder!, CameraRoll.DefaultName)))
        {
            (first, second) = (CameraRoll.PrepareSaving(small, CameraRoll.DefaultName)(), CameraRoll.PrepareSaving(small, CameraRoll.DefaultName)());
            Until("one of them is kept", () => first.IsDone || second.IsDone);
            Assert.False(first.IsDone && second.IsDone);
        }
        Until("both are kept", () => first.IsDone && second.IsDone);
    }

    [Theory]
    [InlineData(TextAlignment.UpperLeft, 0.17, 0.89)]
    [InlineData(TextAlignment.MiddleCenter, 0.5, 0.5)]
    [InlineData(TextAlignment.LowerRight, 0.83, 0.11)]
    public void Logos_keep_to_their_corner(TextAlignment corner, double x, double y)
    {
        CameraRollPhotoPreset preset = new() { LogoAlignment = corner, LogoScale = 0.24f };
        Vector2 place = preset.GetLogoPosition(Logo(), preset.LogoScale) / 1024;
        Assert.Equal((x, y), (Math.Round(place.X, 3), Math.Round(place.Y, 3)));
        MeshOverlayPreset frame = new() { Mesh = Logo(), CropToMesh = true };
        Assert.Equal((1024, 512), (frame.PhotoWidth, frame.PhotoHeight));
    }

    [Fact]
    public void Presets_without_what_they_need_say_so_and_leave_the_photo()
    {
        MultiPreset all = new(PhotoPresetResolution.Low) { Presets = { new CameraRollPhotoPreset(), new MeshOverlayPreset(), new MaterialPreset() } };
        Texture? photo = null;
        m_Camera.TakePhoto(512, 512, 1, all.OnPostRender, taken => photo = taken);
        Tick();
        Assert.Equal(["Mesh or material couldn't be found.", "Mesh or material hasn't been set.", "Material hasn't been set on the MaterialPreset!"], TakeLog());
        Assert.Equal(new Color32(255, 0, 0), photo!.GetPixels()[^1]);
    }
}
