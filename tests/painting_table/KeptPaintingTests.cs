using System.Diagnostics;
using Desktop;
using PaperTheatre.Painting;

namespace Tests.PaintingTable;

/// <summary>Whatever ends a visit at the table, the painting is there at the next.</summary>
public sealed class KeptPaintingTests : TableSession
{
    string Kept => Path.Combine(Data, "painting.png");

    /// <summary>Whether the painting on the disk has something there, in pixels of a screen of 1280 by 800.</summary>
    bool Keeps(float x, float y) => Keeps(Kept, x, y);

    static bool Keeps(string file, float x, float y) => ImageFile.Read(File.ReadAllBytes(file)) is { } picture && !IsPaper(ColorAt(picture, (x - 256) / 768, (y - 152) / 480));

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
            Until("the painting is kept", () => Directory.GetFiles(Data, "*.png").Length == 1, limit: end == "the device ends what sleeps" ? 0 : 10);
            Dictionary<string, byte[]> kept = Directory.GetFiles(Data).ToDictionary(static file => file, File.ReadAllBytes);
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
        }
    }

    [Fact]
    public void A_painting_is_kept_soon_after_a_finger_has_lifted_and_written_only_when_there_is_more()
    {
        Stroke(1, new(350, 250), new(830, 250));
        Until("the painting is kept", () => File.Exists(Kept), limit: 3);
        Assert.True(Keeps(500, 250));
        // What comes right after waits for a few seconds.
        Stroke(1, new(350, 450), new(830, 450));
        Until("the second line is kept", () => Keeps(500, 450), limit: 8);
        DateTime written = File.GetLastWriteTimeUtc(Kept);
        // The mouse leaves its prints beside the paper.
        Stroke(3, new(110, 540), new(110, 240), frames: 60);
        Tick(10 * 60);
        Assert.Equal(written, File.GetLastWriteTimeUtc(Kept));
    }

    [Fact]
    public void Ten_fingers_that_never_rest_all_at_once_are_kept_too()
    {
        for (int frame = 0; !File.Exists(Kept) || !Keeps(400, 200); frame++)
        {
            Assert.True(frame < 10 * 60, "Nothing is kept.");
            for (int finger = 0; finger < 10; finger++)
            {
                int step = (frame + finger * 4) % 40;
                Touch(finger, step == 39 ? FingerPhase.Ended : step == 0 || frame == 0 ? FingerPhase.Began : FingerPhase.Moved, 380 + step * 10, 200 + finger * 40);
            }
            Tick();
        }
    }

    /// <summary>It is read in pieces over several frames, and somebody may leave in each of them.</summary>
    [Fact]
    public void An_earlier_painting_never_takes_the_place_of_a_later_one()
    {
        for (int frames = 14; frames < 28; frames++)
        {
            Stroke(1, new(350, 200), new(830, 200));
            Tick(frames);
            float x = 380 + (frames - 14) * 35;
            Touch(2, FingerPhase.Began, x, 600);
            Touch(2, FingerPhase.Ended, x, 600);
            Tick();
            Session.Pause(true);
            Assert.True(Keeps(x, 600));
            Session.Pause(false);
            Tick(10);
            Assert.True(Keeps(x, 600), $"What was painted {frames} frames after the line is gone.");
            Tick(5 * 60);
        }
    }

    /// <summary>A program of its own, as a family has it, is ended as by an empty battery.</summary>
    [Fact]
    public void A_game_that_is_killed_leaves_painting_photo_and_crayon_to_the_next()
    {
        string folder = Path.Combine(Data, "killed"), painting = Path.Combine(folder, "painting.png"), script = Path.Combine(Data, "touches.txt");
        // The yellow crayon, a line, its photo and, once that is kept, another line.
        File.WriteAllText(script, """
            200 4 down 465 710
            205 4 up 465 710
            240 1 down 350 250
            250 1 move 830 250
            260 1 up 830 250
            300 2 down 1140 370
            305 2 up 1140 370
            900 3 down 350 450
            910 3 move 830 450
            920 3 up 830 450
            """);
        using Process game = Process.Start(new ProcessStartInfo("dotnet",
            [typeof(CommandLine).Assembly.Location, "--offscreen", "--frames", "1000000000", "--title", "painting", "--data", folder, "--touches", script]))!;
        SpinWait.SpinUntil(() => game.HasExited || (File.Exists(painting) && Keeps(painting, 500, 450)), TimeSpan.FromMinutes(2));
        Assert.False(game.HasExited);
        game.Kill();
        game.WaitForExit();

        BeginAgain();
        File.Move(painting, Kept);
        File.Move(Path.Combine(folder, "preferences.json"), Path.Combine(Data, "preferences.json"), overwrite: true);
        Directory.Move(Path.Combine(folder, "Pictures"), Path.Combine(Data, "Pictures"));
        Begin();
        Assert.Equal(Color.Parse("#F6C445"), Easel.Tool!.Color);
        Texture picture = Easel.Surface!.SaveToTexture2D()!;
        Assert.False(IsPaper(ColorAt(picture, 0.3f, 0.2f)) || IsPaper(ColorAt(picture, 0.3f, 0.62f)));
        Until("the photo hangs on the line", static () => Scene.FindAnywhere<PhotoLine>()!.Places.Any(static place => place.Card!.IsActive));
        Wipe();
        Until("there is one with both lines", () => Photos.Length == 2);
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
        string file = Directory.GetFiles(Data, "*.png").Single();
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
