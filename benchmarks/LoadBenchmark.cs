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

    public static void Run()
    {
        using Session session = new(new SessionSettings { Time = new SteppedTimeSource() });
        Assets.Add(new OneScene(AssetWriter.WriteScene([CopyBenchmark.MakeCharacter(300)])));
        SceneLoad? load = null;

        long start = Stopwatch.GetTimestamp();
        Load();
        double first = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        Unload();
        Console.WriteLine(FormattableString.Invariant($"{"a scene of 300 objects, the first of the program",-60} {first,9:0.000} ms  (goal {Goal} ms{(first > Goal ? ", MISSED" : "")})"));
        Measure.Milliseconds("a scene of 300 objects", Load, Goal, between: Unload);

        void Load()
        {
            load = Scene.Load("scene");
            load.Finish();
        }

        void Unload()
        {
            load!.Scene!.Unload();
            session.Tick();
        }
    }
}
