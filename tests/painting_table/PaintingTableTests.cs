using System.Diagnostics;
using DezoApp;
using DezoApp.Project;
using DezoNavigation;
using DezoPhoto;
using PaperTheatre;
using PaperTheatre.Painting;

namespace Tests.PaintingTable;

/// <summary>A child at the table with the paper, drawn for real.</summary>
public sealed class PaintingTableTests : TestSession
{
    readonly string m_Data;

    public PaintingTableTests() : base(TestWindow.Take(), Path.Combine(AppContext.BaseDirectory, "content"), Directory.CreateTempSubdirectory("painting").FullName)
    {
        m_Data = Session.Settings.DataFolder!;
        Begin();
    }

    public override void Dispose()
    {
        Assert.All(TakeLog(), text => Assert.Contains("AssetBundleReference.Dispose()", text));
        base.Dispose();
        Directory.Delete(m_Data, recursive: true);
    }

    static Easel Easel => Scene.FindAnywhere<Easel>()!;

    string[] Photos => Directory.Exists(Path.Combine(m_Data, "Pictures")) ? Directory.GetFiles(Path.Combine(m_Data, "Pictures"), "*.png") : [];

    void Begin()
    {
        DeviceProfile.Current.Screen.Resize(640, 400);
        Session.Picture.DrawsScreen = false;
        Beginning.Run();
        Enter();
    }

    void GoHome()
    {
        ProjectNavigator.Instance!.NavigateToProject();
        Until("the title is there", static () => SceneNavigator.Instance?.CurrentSceneController is HubSceneController && ProjectNavigator.Instance.IsReady);
    }

    void Enter()
    {
        Beginning.OpenTitle("painting");
        Until("the paper lies there", static () => Scene.FindAnywhere<Easel>() is { Surface.RenderTexture: not null } && ProjectNavigator.Instance!.IsReady);
    }

    /// <summary>In pixels of a screen of 1280 by 800, from the upper left.</summary>
    void Touch(int finger, FingerPhase phase, float x, float y) => Input.Post(new FingerInput(finger, phase, new(x / 2, 400 - y / 2)));

    void Tap(float x, float y)
    {
        Touch(9, FingerPhase.Began, x, y);
        Tick(3);
        Touch(9, FingerPhase.Ended, x, y);
        Tick();
    }

    /// <summary>Two fingers at once, one in the upper and one in the lower half of the paper. They stay there.</summary>
    void PaintWithTwo()
    {
        for (int i = 0; i <= 80; i++)
        {
            FingerPhase phase = i == 0 ? FingerPhase.Began : FingerPhase.Moved;
            Touch(1, phase, 350 + i * 6, 300);
            Touch(2, phase, 350 + i * 6, 450);
            Tick();
        }
    }

    /// <summary>From the upper left, as parts of the picture.</summary>
    static Color32 ColorAt(Texture picture, float x, float y) => picture.GetPixels()[(int)((1 - y) * picture.Height) * picture.Width + (int)(x * picture.Width)];

    static bool IsLike(Color32 a, Color32 b) => Math.Abs(a.R - b.R) + Math.Abs(a.G - b.G) + Math.Abs(a.B - b.B) < 6;

    static bool IsPaper(Color32 color) => color is { R: > 250, G: > 240, B: > 220 };

    [Fact]
    public void Two_fingers_paint_and_the_photo_shows_it()
    {
        Tap(325, 710);
        PaintWithTwo();
        Assert.Contains(Scene.FindAllAnywhere<SoundSource>(), static source => source is { IsPlaying: true, Clip.Name: "crayon", Volume: > 0.3f });
        // Again at once, it is the same picture; but a second later there is more on it.
        Tap(1140, 370);
        Tap(1140, 370);
        Tick(60);
        Tap(1140, 370);
        Until("both photos are kept", () => Photos.Length == 2);
        Until("they hang on the line", static () => !Scene.FindAnywhere<PhotoCorner>()!.IsBusy);
        Texture photo = ImageFile.Read(File.ReadAllBytes(Photos[0]))!;
        Color32 red = (Color32)Color.Parse("#D9583B");
        Assert.Equal([red, red], [ColorAt(photo, 0.3f, 0.3f), ColorAt(photo, 0.3f, 0.626f)]);
        Assert.True(IsPaper(ColorAt(photo, 0.3f, 0.45f)) && IsPaper(ColorAt(photo, 0.95f, 0.05f)));
        Assert.False(IsPaper(ColorAt(photo, 0.9f, 0.85f)));
    }

    [Fact]
    public void The_sponge_wipes_a_picture_that_has_been_kept()
    {
        PaintWithTwo();
        Tap(1120, 735);
        // The fingers are still on the paper.
        Tick(30);
        Touch(1, FingerPhase.Ended, 700, 300);
        Touch(2, FingerPhase.Ended, 700, 450);
        // Nothing hides what the sponge does.
        PhotoCard photo = Scene.FindAnywhere<PhotoCorner>()!.Card!;
        while (Scene.FindAnywhere<Sponge>()!.IsWandering)
        {
            Tick();
            Assert.Null(Scene.FindAnywhere<PhotoFlash>());
            Assert.False(photo.SceneObject.IsActive && Easel.Paper.Contains(photo.Transform.Position.AsVector2()), "The photo lies on the paper.");
        }
        Tick(2);
        Assert.All(Easel.Surface!.SaveToTexture2D()!.GetPixels(), static pixel => Assert.True(IsPaper(pixel)));
        Until("the photo is kept", () => Photos.Length == 1);
        Assert.False(IsPaper(ColorAt(ImageFile.Read(File.ReadAllBytes(Photos[0]))!, 0.3f, 0.3f)));
    }

    [Fact]
    public void What_is_painted_behind_the_sponge_is_photographed_before_the_next_one()
    {
        PaintWithTwo();
        Touch(1, FingerPhase.Ended, 700, 300);
        Touch(2, FingerPhase.Ended, 700, 450);
        Tap(1120, 735);
        Sponge sponge = Scene.FindAnywhere<Sponge>()!;
        Until("it begins", static () => Easel.Painted == 0);
        Until("it has wiped the upper half", () => sponge.Transform.Position.Y < Easel.Paper.Center.Y - 0.5f);
        for (int i = 0; i <= 80; i++)
        {
            Touch(3, i == 0 ? FingerPhase.Began : i == 80 ? FingerPhase.Ended : FingerPhase.Moved, 350 + i * 6, 250);
            Tick();
        }
        Until("the sponge is home", () => !sponge.IsWandering);
        Tap(1120, 735);
        Until("both photos are kept", () => Photos.Length == 2);
        Until("the sponge is home again", () => !sponge.IsWandering);
        // Now there is nothing to photograph, though the mouse leaves its prints beside the paper.
        for (int i = 0; i <= 60; i++)
        {
            Touch(3, i == 0 ? FingerPhase.Began : i == 60 ? FingerPhase.Ended : FingerPhase.Moved, 110, 540 - i * 5);
            Tick();
        }
        Assert.Equal((true, true), (Easel.IsWorthKeeping, Easel.IsBlank));
        Tap(1120, 735);
        Until("the sponge is home for good", () => !sponge.IsWandering);
        Assert.Equal(2, Photos.Length);
    }

    [Theory]
    [InlineData(180, 230, "#D9583B")]
    [InlineData(110, 540, "#3F5F9E")]
    [InlineData(1170, 630, "#D9583B")]
    public void Stencil_mouse_and_snail_leave_their_marks_and_go_home(float x, float y, string color)
    {
        Tap(325, 710);
        Wanderer[] all = Easel.FindAllBelow<Wanderer>();
        Vector3[] homes = [.. all.Select(static one => one.Transform.Position)];
        int Marks() => Easel.Surface!.SaveToTexture2D()!.GetPixels().Count(pixel => IsLike(pixel, (Color32)Color.Parse(color)));
        void UntilBack()
        {
            Until("it has set out", () => all.Any(static one => one.IsWandering));
            Until("it is back", () => !all.Any(static one => one.IsWandering), limit: 20);
        }

        Tap(x, y);
        UntilBack();
        int byItself = Marks();
        Assert.True(byItself > 100);
        Assert.Equal(homes, all.Select(static one => one.Transform.Position));

        // A finger carries it along the lower edge of the paper, where nobody goes alone.
        Touch(3, FingerPhase.Began, x, y);
        for (int i = 0; i <= 60; i++)
        {
            Touch(3, FingerPhase.Moved, float.Lerp(x, 640, i / 60f), float.Lerp(y, 560, i / 60f));
            Tick();
        }
        Touch(3, FingerPhase.Ended, 640, 560);
        UntilBack();
        Assert.True(Marks() > byItself + 50);
        Assert.Equal(homes, all.Select(static one => one.Transform.Position));

        // The child leaves before it is home.
        Tap(x, y);
        GoHome();
    }

    [Fact]
    public void Paint_reaches_every_edge_of_the_paper()
    {
        // Where each line crosses the edge, and the way out.
        (Vector2 Edge, Vector2 Out)[] lines = [(new(263, 400), new(-1, 0)), (new(1017, 400), new(1, 0)), (new(600, 153), new(0, -1)), (new(500, 631), new(0, 1))];
        foreach ((Vector2 edge, Vector2 way) in lines)
        {
            for (int step = -5; step <= 5; step++)
            {
                Vector2 at = edge + way * step * 6;
                Touch(1, step == -5 ? FingerPhase.Began : step == 5 ? FingerPhase.Ended : FingerPhase.Moved, at.X, at.Y);
                Tick();
            }
        }
        Session.Picture.DrawsScreen = true;
        Tick();
        Texture screen = Session.Picture.Capture();
        Color32 blue = (Color32)Color.Parse("#3F78AE");
        Assert.All(lines, line =>
        {
            Color32 At(float outside) => ColorAt(screen, (line.Edge.X + line.Out.X * outside) / 1280, (line.Edge.Y + line.Out.Y * outside) / 800);
            Assert.True(IsLike(blue, At(-4)) && !IsLike(blue, At(4)), $"{At(-4)} and {At(4)}");
        });
    }

    [Theory]
    [InlineData("the child goes home")]
    [InlineData("the window is closed")]
    [InlineData("the device ends what sleeps")]
    [InlineData("the device ends what nobody looks at")]
    public void Whoever_leaves_while_painting_finds_it_all_again(string end)
    {
        Tap(465, 710);
        Tap(210, 720);
        PaintWithTwo();
        float painted = Easel.Painted;
        if (end == "the child goes home")
        {
            GoHome();
            Tick(30);
            Enter();
            AssertIsThere();
            GoHome();
        }
        else if (end != "the window is closed")
        {
            // What comes later doesn't count any more.
            if (end == "the device ends what sleeps")
                Session.Pause(true);
            else
                Session.ChangeFocus(false);
            Until("the painting is kept", () => Directory.GetFiles(m_Data, "*.png").Length == 1, limit: end == "the device ends what sleeps" ? 0 : 10);
            Dictionary<string, byte[]> kept = Directory.GetFiles(m_Data).ToDictionary(static file => file, File.ReadAllBytes);
            Session.Pause(false);
            Tap(1120, 735);
            Tick(300);
            BeginAgain();
            foreach ((string file, byte[] content) in kept)
                File.WriteAllBytes(file, content);
        }
        BeginAgain();
        Begin();
        AssertIsThere();

        void AssertIsThere()
        {
            Color yellow = Color.Parse("#F6C445");
            Assert.Equal((Color32)yellow, ColorAt(Easel.Surface!.SaveToTexture2D()!, 0.3f, 0.3f));
            Assert.Equal(yellow, Easel.Tool!.Color);
            Assert.Equal(Easel.Brushes[2], Easel.Brush);
            Assert.Equal(painted, Easel.Painted, 0.1f);
        }
    }

    [Fact]
    public void Photos_hang_on_the_line_again_in_the_next_game()
    {
        string[] Hanging() => [.. Scene.FindAnywhere<PhotoLine>()!.Places.Where(static place => place.Card!.IsActive).Select(static place => place.Name)];

        for (int photo = 0; photo < 3; photo++)
        {
            Tick(30);
            PaintWithTwo();
            Touch(9, FingerPhase.Began, 1140, 370);
            Tick();
            for (int finger = 1; finger <= 9; finger++)
                Touch(finger, FingerPhase.Ended, 1140, 370);
        }
        // The last one has only just clicked.
        BeginAgain();
        string[] files = [.. Photos.Order()];
        Assert.Equal(3, files.Length);
        File.Delete(files[0]);
        File.WriteAllBytes(files[1], File.ReadAllBytes(files[1])[..20]);
        File.WriteAllText(Path.Combine(m_Data, "Pictures", "holiday.png"), "not from here");
        // Nobody ever writes into it, and the photos before it are waited for.
        if (!OperatingSystem.IsWindows())
            Process.Start("mkfifo", Path.Combine(m_Data, "Pictures", "2040-01-01-000000.000.png")).WaitForExit();
        Begin();
        Until("the one that is whole hangs there", () => Hanging().Length == 1);
        string next = Scene.FindAnywhere<PhotoLine>()!.NextPlace.Name;
        Assert.DoesNotContain(next, Hanging());

        // The child is soon gone again, and comes back.
        GoHome();
        Enter();
        Assert.Single(Hanging());
        Tap(1140, 370);
        Until("the new one hangs beside it", () => Hanging().Length == 2);
        Assert.Contains(next, Hanging());
    }

    [Theory]
    [InlineData("changed")]
    [InlineData("cut off")]
    [InlineData("empty")]
    public void A_damaged_painting_is_set_aside_and_the_paper_is_blank(string damage)
    {
        PaintWithTwo();
        GoHome();
        BeginAgain();
        string file = Directory.GetFiles(m_Data, "*.png").Single();
        byte[] picture = File.ReadAllBytes(file);
        picture.AsSpan(picture.Length / 2, 64).Reverse();
        byte[] damaged = damage == "changed" ? picture : picture[..(damage == "empty" ? 0 : picture.Length / 2)];
        File.WriteAllBytes(file, damaged);
        Begin();
        Assert.Contains(TakeLog(), text => text.Contains(file));
        Assert.All(Easel.Surface!.SaveToTexture2D()!.GetPixels(), static pixel => Assert.True(IsPaper(pixel)));
        Assert.Equal(damaged, File.ReadAllBytes($"{file}.unreadable"));
        // The next one is kept again.
        PaintWithTwo();
        BeginAgain();
        Begin();
        Assert.False(IsPaper(ColorAt(Easel.Surface!.SaveToTexture2D()!, 0.3f, 0.3f)));
    }
}
