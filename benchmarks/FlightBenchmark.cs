using System.Runtime.CompilerServices;
using DezoCore.AssetBundles;
using DezoNavigation;

namespace Benchmarks;

/// <summary>What a frame costs while the land goes by, with all that it prepares for the card.</summary>
static class FlightBenchmark
{
    public static void Run()
    {
        double meadow = MeadowBenchmark.RunPrepared();
        foreach (string season in (string[])["Game", "Winter"])
            Fly(season, goal: 2 * meadow);
    }

    static void Fly(string season, double goal)
    {
        using CountingDevice device = new();
        using Session session = new(new SessionSettings { Graphics = device, Time = new SteppedTimeSource() });
        RuntimeHelpers.RunModuleConstructor(typeof(SceneController).Module.ModuleHandle);
        foreach (string bundle in (string[])["app", "sky", "sky-scenes"])
            Assets.Add(Bundle.Open(Path.Combine(session.Settings.ContentFolder, bundle)));
        AssetBundleReference.FindOrCreateReference("sky").Retain();
        Scene.Load($"content/sky/{season}.scene").Finish();
        for (int i = 0; i < 120; i++)
            session.Tick();
        DeviceScreen screen = DeviceProfile.Current.Screen;
        Input.Post(new FingerInput(1, FingerPhase.Began, new(screen.Width * 0.9f, screen.Height * 0.5f)));
        // Up and down, so that all of the land is seen.
        void Steer() => Input.Post(new FingerInput(1, FingerPhase.Moved, new Vector2(0.9f, 0.5f + 0.3f * MathF.Sin(Clock.Now / 5)) * new Vector2(screen.Width, screen.Height)));
        Measure.Milliseconds($"a lap of {season} in flight, prepared for the card", session.Tick, goal, rounds: 1000, between: Steer);
        (device.Draws, device.Corners) = (0, 0);
        session.Tick();
        Console.WriteLine($"{"",-60} {device.Draws,9} draws with {device.Corners} corners; {GC.GetTotalMemory(forceFullCollection: true) >> 20} MB in use");
    }
}
