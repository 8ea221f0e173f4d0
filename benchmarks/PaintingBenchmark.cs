/*
 * Ticks a whole session at the painting table and times the ticks with Measure, first on a
 * CountingDevice and then on a GL device with an offscreen window. Each session comes from Open,
 * which loads the bundles and the table's scene; Move then posts the touches for the next tick.
 * While strokes are timed, movement is posted between the rounds, so that only the tick counts.
 * RunKeeping times the loss of focus instead, with strokes under way and a data folder on disk.
 */
using System.Runtime.CompilerServices;
using DezoCore.AssetBundles;
using DezoNavigation;

namespace Benchmarks;

/// <summary>What a frame costs while fingers paint long strokes, with all that it prepares for the card.</summary>
static class PaintingBenchmark
{
    public static void Run()
    {
        using (CountingDevice device = new())
            Run(device, "prepared for the card", goal: 4);
        using SdlWindow window = SdlWindow.Open(new("painting", 64, 64, Offscreen: true));
        using GlGraphicsDevice card = new(SdlWindow.GetProcAddress);
        Run(card, $"drawn by {card.Name.Split(' ')[0]}", goal: null);
        foreach ((int width, int height) in (ReadOnlySpan<(int, int)>)[(1280, 800), (3840, 2160)])
            RunKeeping(card, width, height);
    }

    /// <summary>Times how long the game stands still when somebody looks at another window while fingers paint.</summary>
    static void RunKeeping(GraphicsDevice device, int width, int height)
    {
        // Each size gets an empty folder of its own. The session has a block to itself, so that it
        // is disposed before the folder is deleted.
        string data = Directory.CreateTempSubdirectory("painting-").FullName;
        using (Session session = Open(device, data))
        {
            session.Picture.DrawsScreen = false;
            DeviceProfile.Current.Screen.Resize(width, height);
            for (int i = 0; i < 10; i++)
                session.Tick();
            Move(FingerPhase.Began, 5);
            session.Tick();
            // The warm-up runs this pair too, for at least 4 rounds and two seconds. Between
            // rounds the old strokes end, and a tick passes before the same five finger numbers
            // begin anew.
            Measure.Milliseconds($"the focus is lost while five paint at {width} x {height}", () => session.ChangeFocus(false), rounds: 8, between: () =>
            {
                Move(FingerPhase.Ended, 5);
                session.Tick();
                Move(FingerPhase.Began, 5);
                for (int i = 0; i < 10; i++)
                {
                    session.Tick();
                    Move(FingerPhase.Moved, 5);
                }
            });
        }
        Directory.Delete(data, recursive: true);
    }

    static Session Open(GraphicsDevice device, string? data = null)
    {
        Session session = new(new SessionSettings { Graphics = device, Time = new SteppedTimeSource(), DataFolder = data });
        RuntimeHelpers.RunModuleConstructor(typeof(SceneController).Module.ModuleHandle);
        foreach (string bundle in (string[])["app", "painting", "painting-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(session.Settings.ContentFolder, bundle)));
        AssetBundleReference.FindOrCreateReference("painting").Retain();
        Scene.Load("content/painting/Table.scene").Finish();
        return session;
    }

    static void Run(GraphicsDevice device, string how, double? goal)
    {
        using Session session = Open(device);
        for (int i = 0; i < 120; i++)
            session.Tick();
        Measure.Milliseconds($"a frame at the table, {how}", session.Tick, goal);
        foreach (int fingers in (int[])[1, 5])
        {
            Move(FingerPhase.Began, fingers);
            Measure.Milliseconds($"a frame of a long stroke, {fingers} at once", session.Tick, goal, rounds: 400, between: () => Move(FingerPhase.Moved, fingers));
            // Lifts the fingers and ticks once, because the next pass begins again with finger 1.
            Move(FingerPhase.Ended, fingers);
            session.Tick();
        }
    }

    /// <summary>
    /// Fingers circle the middle of the screen, finger 1 at 5 radians per unit of Clock.Now and
    /// finger 5 at 9. At 1280 x 800 they stay within 256 by 160 of (640, 400), so none leaves the
    /// screen.
    /// </summary>
    static void Move(FingerPhase phase, int fingers)
    {
        DeviceScreen screen = DeviceProfile.Current.Screen;
        for (int finger = 1; finger <= fingers; finger++)
        {
            (float sin, float cos) = MathF.SinCos(Clock.Now * (4 + finger));
            Input.Post(new FingerInput(finger, phase, new Vector2(0.5f + 0.2f * cos, 0.5f + 0.2f * sin) * new Vector2(screen.Width, screen.Height)));
        }
    }
}
