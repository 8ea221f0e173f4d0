using System.Diagnostics;

namespace Benchmarks;

/// <summary>A scene of 300 objects, from its bytes to the moment when all of it is awake.</summary>
static class LoadBenchmark
{
    const double Goal = 50;

    sealed class OneScene(byte[] bytes) : IAssetSource
    {
        public StoredAsset? Find(string guidOrPath) => new("1", "scene", AssetFormats.Scene, () => bytes);
        public StoredAsset? FindNamed(string name) => null;
    }

    /// <summary>Times the first scene of the program, with what the runtime needs to compile code that has never run.</summary>
    public static void RunFirst()
    {
        using Session session = Begin();
        long start = Stopwatch.GetTimestamp();
        Scene.Load("scene").Finish();
        double first = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Console.WriteLine(FormattableString.Invariant($"{"a scene of 300 objects, the first of the program",-60} {first,9:0.000} ms  (goal {Goal} ms{(first > Goal ? ", MISSED" : "")})"));
    }

    public static void Run()
    {
        using Session session = Begin();
        SceneLoad? load = null;
        Measure.Milliseconds("a scene of 300 objects", () =>
        {
            load = Scene.Load("scene");
            load.Finish();
        }, Goal, between: () =>
        {
            load!.Scene!.Unload();
            session.Tick();
        });
    }

    static Session Begin()
    {
        Session session = new(new SessionSettings { Time = new SteppedTimeSource() });
        Assets.Add(new OneScene(AssetWriter.WriteScene([CopyBenchmark.MakeCharacter(300)])));
        return session;
    }
}
