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

    sealed class Bobbing : Component
    {
        protected override void Update() => Transform.LocalPosition = new(Transform.LocalPosition.X, MathF.Sin(Clock.Now), 0);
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
        Measured("an hour of game time, 30 things that move before a camera", 10_000, scene =>
        {
            scene.Add<Camera>();
            Mesh mesh = Primitives.Create(Primitive.Quad);
            for (int i = 0; i < 30; i++)
            {
                SceneObject thing = new("thing", scene);
                thing.Transform.LocalPosition = new(i * 0.2f, 0, 0);
                thing.Add<MeshFilter>().SharedMesh = mesh;
                thing.Add<MeshRenderer>();
                thing.Add<Bobbing>();
            }
        }, frames: 60 * 60 * 60, rounds: 1);
    }

    static void Measured(string what, double? goal, Action<SceneObject> fill, int frames = 1, int rounds = 200)
    {
        using Session session = new(new SessionSettings { Time = new SteppedTimeSource() });
        fill(new SceneObject("scene"));
        Measure.Milliseconds(what, () =>
        {
            for (int i = 0; i < frames; i++)
                session.Tick();
        }, goal, rounds);
    }
}
