/*
 * Times the bare engine with scenes that hold nothing but what is measured: components with a
 * callback, waiting routines, and a few moving things before a camera. Run describes each scene by
 * a function that fills it. Measured opens a fresh session, fills it before the clock starts and
 * then times the ticks, so one scene never weighs on the next.
 */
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

    /// <summary>Every pair of types makes a class of its own.</summary>
    sealed class Kind<T1, T2> : Component
    {
        public int Count;

        protected override void Update() => Count++;
    }

    /// <summary>
    /// Eight types make 64 pairs, of which Run takes 60. Being value types, they make the runtime
    /// compile separate code for each pair; reference types would share it.
    /// </summary>
    static readonly Type[] s_Types = [typeof(int), typeof(byte), typeof(short), typeof(long), typeof(float), typeof(double), typeof(char), typeof(bool)];

    sealed class Bobbing : Component
    {
        protected override void Update() => Transform.LocalPosition = new(Transform.LocalPosition.X, MathF.Sin(Clock.Now), 10);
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
            // A million seconds is more than eleven days of game time, so no routine wakes up
            // while it is measured.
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
        Measured("the same of 60 kinds, mixed", 0.3, scene =>
        {
            Type[] kinds = [.. s_Types.SelectMany(static a => s_Types.Select(b => typeof(Kind<,>).MakeGenericType(a, b))).Take(60)];
            // Neighbours differ in kind, as the index goes round the 60. With 10,000 components,
            // the first 40 kinds occur 167 times and the others 166 times.
            for (int i = 0; i < 10_000; i++)
                new SceneObject("", scene).Add((Component)Activator.CreateInstance(kinds[i % kinds.Length])!);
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
        // One round is 60 × 60 × 60 = 216,000 frames, an hour at 60 frames a second. The goal of
        // 10,000 ms is for the whole hour, about 0.046 ms a frame.
        Measured("an hour of game time, 30 things that move before a camera", 10_000, scene =>
        {
            scene.Transform.LocalPosition = new(0, 0, -10);
            scene.Add<Camera>();
            Mesh mesh = Primitives.Create(Primitive.Quad);
            Material material = new(Shaders.VertexColor);
            for (int i = 0; i < 30; i++)
            {
                SceneObject thing = new("thing", scene);
                thing.Transform.LocalPosition = new(i * 0.2f - 3, 0, 10);
                thing.Add<MeshFilter>().SharedMesh = mesh;
                thing.Add<MeshRenderer>().SharedMaterial = material;
                thing.Add<Bobbing>();
            }
        }, frames: 60 * 60 * 60, rounds: 1);
    }

    /// <summary>
    /// The goal is in milliseconds for a round of the given number of frames, not for one frame.
    /// With null there is no goal.
    /// </summary>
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
