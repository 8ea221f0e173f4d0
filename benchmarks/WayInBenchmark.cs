using System.Diagnostics;
using DezoApp;
using DezoApp.Project;
using DezoNavigation;
using DezoPlayset.Scene;
using PaperTheatre;

namespace Benchmarks;

/// <summary>Times the way from the touch on the title's first stage until the curtain has opened, in real time: what is read meanwhile needs its own.</summary>
static class WayInBenchmark
{
    const double LongestWay = 4, LongestFrame = 16;

    public static void Run()
    {
        using CountingDevice device = new();
        using Session session = new(new SessionSettings { Graphics = device });
        Beginning.Run();
        double way = double.MaxValue, frame = double.MaxValue;
        bool isOpening = false;
        SceneNavigator.Instance!.OnSceneWillTransitionIn += (scene, _) => isOpening = scene is PlaysetSceneController;
        // The first time, most of it is the compiler's, which a published game hardly needs any more.
        for (int round = 0; round < 4; round++)
        {
            PlayUntil(session, static () => Current is HubSceneController && ProjectNavigator.Instance!.IsReady);
            Touch(session, "hub-meadow");
            long start = Stopwatch.GetTimestamp();
            double closing = PlayUntil(session, static () => Current is not HubSceneController);
            PlayUntil(session, () => isOpening);
            double opening = PlayUntil(session, static () => ProjectNavigator.Instance!.IsReady);
            way = Math.Min(way, Stopwatch.GetElapsedTime(start).TotalSeconds);
            frame = Math.Min(frame, Math.Max(closing, opening));
            ProjectNavigator.Instance!.NavigateToProject();
        }
        Tell("from a touch on the title to the open curtain", way, "s ", LongestWay);
        Tell("the longest frame while the curtain moves", frame, "ms", LongestFrame);
    }

    static SceneController? Current => SceneNavigator.Instance?.CurrentSceneController;

    /// <summary>Plays sixty frames a second until it is so, and returns the milliseconds of the longest. The last one doesn't count: in it, a scene has changed behind the curtain.</summary>
    static double PlayUntil(Session session, Func<bool> isSo)
    {
        double longest = 0, last = 0;
        for (long start = Stopwatch.GetTimestamp(), frames = 1; !isSo(); frames++)
        {
            longest = Math.Max(longest, last);
            long before = Stopwatch.GetTimestamp();
            session.Tick();
            last = Stopwatch.GetElapsedTime(before).TotalMilliseconds;
            while (Stopwatch.GetElapsedTime(start).TotalSeconds < frames / 60.0)
                Thread.Sleep(1);
        }
        return longest;
    }

    static void Touch(Session session, string stage)
    {
        Transform target = Current!.FindAllBelow<Transform>().First(part => part.Name == stage);
        Vector2 place = Scene.FindAnywhere<Camera>()!.SceneToScreen(target.Position + new Vector3(0, 0.3f, 0)).AsVector2();
        Input.Post(new FingerInput(1, FingerPhase.Began, place));
        session.Tick();
        Input.Post(new FingerInput(1, FingerPhase.Ended, place));
        session.Tick();
    }

    static void Tell(string what, double value, string unit, double goal) =>
        Console.WriteLine(FormattableString.Invariant($"{what,-60} {value,9:0.000} {unit}  (goal {goal}{(value > goal ? ", MISSED" : "")})"));
}
