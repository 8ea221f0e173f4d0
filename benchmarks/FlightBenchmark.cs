/*
 * Times frames of a flight over two seasons, each first in sunshine and then in its worst weather.
 * The goals come from MeadowBenchmark, which therefore runs first: twice the meadow at rest for
 * sunshine, the meadow in the rain for the worst. Fly opens a session for each season, puts one
 * finger down and keeps moving it while Measured counts frames.
 */
using System.Runtime.CompilerServices;
using DezoCore.AssetBundles;
using DezoNavigation;
using Quillory.Environment.Weather;

namespace Benchmarks;

/// <summary>What a frame costs while the land goes by, with all that it prepares for the card.</summary>
static class FlightBenchmark
{
    public static void Run()
    {
        (double atRest, double inTheRain) = MeadowBenchmark.RunPrepared();
        Fly("Game", goal: 2 * atRest, WeatherPatternType.RainyWithLightning, inTheRain);
        Fly("Winter", goal: 2 * atRest, WeatherPatternType.Snowy, inTheRain);
    }

    /// <param name="worst">The weather that costs most.</param>
    static void Fly(string season, double goal, WeatherPatternType worst, double goalInWorst)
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
        // The finger stays down through both measurements; the moves below carry the same number,
        // 1, and so continue this touch.
        Input.Post(new FingerInput(1, FingerPhase.Began, new(screen.Width * 0.9f, screen.Height * 0.5f)));
        WeatherManager sky = Scene.FindAnywhere<WeatherManager>()!;
        void Measured(WeatherPatternType now, double goal)
        {
            // The height swings between 0.2 and 0.8 of the screen, once in about 31 seconds of
            // game time (2π times 5).
            Measure.Milliseconds($"a lap of {season}, {now}, prepared for the card", session.Tick, goal, rounds: 1000, between: () =>
            {
                // Up and down, so that all of the land is seen. The pump and the house would change the weather.
                Input.Post(new FingerInput(1, FingerPhase.Moved, new Vector2(0.9f, 0.5f + 0.3f * MathF.Sin(Clock.Now / 5)) * new Vector2(screen.Width, screen.Height)));
                // This also brings the weather about in the first place, since nothing else here
                // asks for it.
                if (sky.CurrentWeatherPattern != now)
                    sky.ChangeWeather(now);
            });
            (device.Draws, device.Corners) = (0, 0);
            // The counters were just cleared, so the line below tells of this single frame.
            session.Tick();
            Console.WriteLine($"{"",-60} {device.Draws,9} draws with {device.Corners} corners; {GC.GetTotalMemory(forceFullCollection: true) >> 20} MB in use");
        }

        Measured(WeatherPatternType.Sunny, goal);
        Measured(worst, goalInWorst);
    }
}
