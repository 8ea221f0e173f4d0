using System.Diagnostics;

namespace Benchmarks;

sealed partial class Limb : Component
{
    [SceneData] public float Length, Spring, Damping;
    [SceneData] public Vector3 Rest;
    [SceneData] public Color Tint;
    [SceneData] public Limb? Next;
    [SceneData] public List<Transform> Joints = [];

    protected override void Wake() { }
    protected override void LateUpdate() { }
}

sealed partial class Skin : Component
{
    [SceneData] public Mesh? Mesh;
    [SceneData] public Color Color;
    [SceneData] public int Order;
}

/// <summary>A character as the creator shows a dozen of: 150 objects with two components each, tied together by references.</summary>
static class CopyBenchmark
{
    const int Objects = 150;
    const int Copies = 2000;

    public static void Run()
    {
        using Session session = new(new SessionSettings { Time = new SteppedTimeSource() });
        SceneObject character = MakeCharacter();
        double best = double.MaxValue, sum = 0;
        for (int i = 0; i < Copies; i++)
        {
            long start = Stopwatch.GetTimestamp();
            SceneObject copy = character.Copy();
            double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            copy.DestroyNow();
            if (i < Copies / 2)
                continue;
            sum += time;
            best = Math.Min(best, time);
        }
        Console.WriteLine(FormattableString.Invariant($"copy of a {Objects}-object character: {sum / (Copies / 2):0.000} ms on average, {best:0.000} ms at best (limit 0.5 ms)"));
    }

    static SceneObject MakeCharacter()
    {
        SceneObject root = new("character");
        Mesh mesh = new("part");
        SceneObject at = root;
        Limb? last = null;
        for (int i = 1; i < Objects; i++)
        {
            at = new SceneObject($"part {i}", i % 5 == 0 ? root : at);
            Limb limb = at.Add<Limb>();
            (limb.Next, limb.Joints) = (last, [at.Transform, at.Transform.Parent!]);
            last = limb;
            at.Add<Skin>().Mesh = mesh;
        }
        return root;
    }
}
