using Desktop;
using SDL;

namespace Tests.Desktop;

public sealed class TheatreTests : ILogHandler
{
    readonly List<string> m_Told = [];

    [Fact]
    public void The_same_seed_and_touches_give_the_same_picture()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        string script = Path.Combine(folder, "touches.txt"), picture = Path.Combine(folder, "picture.png");
        byte[] Play(int seed, string touches, params string[] options)
        {
            File.WriteAllText(script, touches);
            CommandLine line = CommandLine.Parse(["--offscreen", "--frames", "100", "--size", "320x200", "--seed", $"{seed}", "--touches", script, "--screenshot", picture, .. options]);
            PlayApart(line);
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

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Where_nothing_can_be_kept_the_game_says_so_once_and_plays(bool isOffscreen)
    {
        string folder = Directory.CreateTempSubdirectory().FullName, file = Path.Combine(folder, "file"), picture = Path.Combine(folder, "picture.png");
        string? before = Environment.GetEnvironmentVariable("TMPDIR");
        try
        {
            // No folder can be made below it.
            File.WriteAllText(file, "");
            CommandLine line = CommandLine.Parse(["--size", "320x200", "--screenshot", picture]);
            line = isOffscreen ? line with { Offscreen = true, Frames = 1 } : line with { Edition = line.Edition with { DataFolder = Path.Combine(file, "data") } };
            // From the first one on, windows open on a screen that nobody sees.
            SdlWindow.Open(new("first", 64, 64, Offscreen: true)).Dispose();
            Environment.SetEnvironmentVariable("TMPDIR", file);
            Log.Handler = this;
            PlayApart(line);
            Assert.Single(m_Told);
            Assert.True(File.Exists(picture));
        }
        finally
        {
            Log.Handler = null;
            Environment.SetEnvironmentVariable("TMPDIR", before);
            Directory.Delete(folder, recursive: true);
        }
    }

    /// <summary>On a thread of its own: the window of the other tests keeps this one's graphics.</summary>
    static void PlayApart(CommandLine line) => Task.Factory.StartNew(() => Theatre.Play(line), TaskCreationOptions.LongRunning).GetAwaiter().GetResult();

    /// <summary>Whoever has heard it closes the window.</summary>
    unsafe void ILogHandler.Handle(in LogMessage message)
    {
        if (!message.Text.StartsWith("Nothing will be kept", StringComparison.Ordinal))
            return;
        m_Told.Add(message.Text);
        SDL_Event quit = new() { type = (uint)SDL_EventType.SDL_EVENT_QUIT };
        SDL3.SDL_PushEvent(&quit);
    }
}
