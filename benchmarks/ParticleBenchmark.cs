namespace Benchmarks;

/// <summary>A thousand leaves in the air, moved and drawn into one mesh.</summary>
static class ParticleBenchmark
{
    public static void Run()
    {
        using Session session = new(new SessionSettings { Time = new SteppedTimeSource() });
        new SceneObject("camera").Add<Camera>();
        SceneObject tree = new("tree");
        tree.Add<ParticleRenderer>().Shapes = [Primitives.Create(Primitive.Sphere)];
        ParticleSystem leaves = tree.Add<ParticleSystem>();
        (leaves.Rate, leaves.Life, leaves.Area, leaves.Tumbles, leaves.Sway) = (1000, 1, new(10, 10), true, 1);
        leaves.SizeOverLife = Curve.EaseInOut(0, 1, 1, 0);
        int corners = tree.Find<ParticleRenderer>()!.Shapes[0].Vertices.Length;
        Measure.Milliseconds($"1,000 particles of {corners} corners", session.Tick);
    }
}
