using System.Collections;

namespace Benchmarks;

/// <summary>What a frame costs before the game does anything: callbacks and waiting routines.</summary>
static class FrameBenchmark
{
    sealed class Ticking : Component
    {
        public int Count;

        protected override void Update() => Count++;
    }

    sealed class Waiting : Component
    {
        public IEnumerator EveryFrame()
        {
            while (true)
                yield return null;
        }

        public IEnumerator Long()
        {
            yield return Wait.Seconds(1e6f);
        }
    }

    public static void Run()
    {
        Measured("10,000 components with a per-frame callback", 0.3, scene =>
        {
            for (int i = 0; i < 10_000; i++)
                new SceneObject("", scene).Add<Ticking>();
        });
        Measured("10,000 routines waiting for a time", 0.5, scene =>
        {
            Waiting host = scene.Add<Waiting>();
            for (int i = 0; i < 10_000; i++)
                host.StartRoutine(host.Long());
        });
        Measured("10,000 routines resumed every frame", null, scene =>
        {
            Waiting host = scene.Add<Waiting>();
            for (int i = 0; i < 10_000; i++)
                host.StartRoutine(host.EveryFrame());
        });
    }

    static void Measured(string what, double? goal, Action<SceneObject> fill)
    {
        using Session session = new(new SessionSettings { Time = new SteppedTimeSource() });
        fill(new SceneObject("scene"));
        Measure.Milliseconds(what, session.Tick, goal);
    }
}
