using Desktop;

namespace Tests.Desktop;

public sealed class TheatreTests
{
    [Fact]
    public void The_same_seed_and_touches_give_the_same_picture()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        string script = Path.Combine(folder, "touches.txt"), picture = Path.Combine(folder, "picture.png");
        byte[] Play(int seed, string touches)
        {
            File.WriteAllText(script, touches);
            CommandLine line = CommandLine.Parse(["--scene", "pebbles", "--offscreen", "--frames", "260", "--size", "320x200", "--seed", $"{seed}", "--touches", script, "--screenshot", picture]);
            // On a thread of its own: the window of the other tests keeps this one's graphics.
            Task.Factory.StartNew(() => Theatre.Play(line), TaskCreationOptions.LongRunning).GetAwaiter().GetResult();
            return File.ReadAllBytes(picture);
        }
        try
        {
            const string Lift = "200 1 down 160 150\n230 1 move 160 50";
            byte[] lifted = Play(seed: 5, Lift);
            Assert.Equal(lifted, Play(seed: 5, Lift));
            Assert.NotEqual(lifted, Play(seed: 6, Lift));
            Assert.NotEqual(lifted, Play(seed: 5, ""));
        }
        finally
        {
            Directory.Delete(folder, recursive: true);
        }
    }
}
