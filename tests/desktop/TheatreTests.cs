using Desktop;

namespace Tests.Desktop;

public sealed class TheatreTests
{
    [Fact]
    public void The_same_seed_and_touches_give_the_same_picture()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        string script = Path.Combine(folder, "touches.txt"), picture = Path.Combine(folder, "picture.png");
        byte[] Play(int seed, string touches, params string[] options)
        {
            File.WriteAllText(script, touches);
            CommandLine line = CommandLine.Parse(["--offscreen", "--frames", "100", "--size", "320x200", "--seed", $"{seed}", "--touches", script, "--screenshot", picture, .. options]);
            // On a thread of its own: the window of the other tests keeps this one's graphics.
            Task.Factory.StartNew(() => Theatre.Play(line), TaskCreationOptions.LongRunning).GetAwaiter().GetResult();
            return File.ReadAllBytes(picture);
        }
        try
        {
            const string SkipIntro = "40 1 down 160 150\n45 1 up 160 150";
            byte[] skipped = Play(seed: 5, SkipIntro);
            Assert.Equal(skipped, Play(seed: 5, SkipIntro));
            Assert.NotEqual(skipped, Play(seed: 5, ""));

            byte[] falling = Play(seed: 5, "", "--scene", "effects");
            Assert.Equal(falling, Play(seed: 5, "", "--scene", "effects"));
            Assert.NotEqual(falling, Play(seed: 6, "", "--scene", "effects"));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
