using System.Diagnostics;
using DezoApp;
using DezoApp.Project;
using DezoNavigation;
using PaperTheatre;

namespace Benchmarks;

/// <summary>From the touch on the title's first stage until the curtain has opened, in real time: what is read meanwhile needs its own.</summary>
static class WayInBenchmark
{
    const double LongestWay = 4, LongestFrame = 16;

    public static void Run()
    {
        using CountingDevice device = new();
        using Session session = new(new SessionSettings { Graphics = device });
        Beginning.Run();
        double way = double.MaxValue, frame = double.MaxValue;
        // The first time, most of it is the compiler's, which a published game needs no more.
        for (int round = 0; round < 4; round++)
        {
            PlayUntil(session, static () => SceneNavigator.Instance!.CurrentSceneController is HubSceneController && ProjectNavigator.Instance!.IsReady);
            Touch(session, "hub-meadow");
            long start = Stopwatch.GetTimestamp();
            frame = Math.Min(frame, PlayUntil(session, static () => ProjectNavigator.Instance is { IsReady: true, State: ProjectNavigatorState.Content }));
            way = Math.Min(way, Stopwatch.GetElapsedTime(start).TotalSeconds);
            ProjectNavigator.Instance!.NavigateToProject();
        }
        Tell("from a touch on the title to the open curtain", way, "s ", LongestWay);
        Tell("the longest frame on that way", frame, "ms", LongestFrame);
    }

    /// <summary>Sixty frames a second. Returns how long the longest took.</summary>
    static double PlayUntil(Session session, Func<bool> isSo)
    {
        double longest = 0;
        for (long start = Stopwatch.GetTimestamp(), frames = 1; !isSo(); frames++)
        {
            long before = Stopwatch.GetTimestamp();
            session.Tick();
            longest = Math.Max(longest, Stopwatch.GetElapsedTime(before).TotalMilliseconds);
            while (Stopwatch.GetElapsedTime(start).TotalSeconds < frames / 60.0)
                Thread.Sleep(1);
        }
        return longest;
    }

    static void Touch(Session session, string stage)
    {
        Transform target = SceneNavigator.Instance!.CurrentSceneController!.FindAllBelow<Transform>().First(part => part.Name == stage);
        Vector2 place = Scene.FindAnywhere<Camera>()!.SceneToScreen(target.Position + new Vector3(0, 0.3f, 0)).AsVector2();
        Input.Post(new FingerInput(1, FingerPhase.Began, place));
        session.Tick();
        Input.Post(new FingerInput(1, FingerPhase.Ended, place));
        session.Tick();
    }

    static void Tell(string what, double value, string unit, double goal) =>
        Console.WriteLine(FormattableString.Invariant($"{what,-60} {value,9:0.000} {unit}  (goal {goal}{(value > goal ? ", MISSED" : "")})"));
}
