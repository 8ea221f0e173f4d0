/*
 * Puts a particle system and its renderer on one object before a camera, and lets Measure time the
 * session's ticks.
 */
namespace Benchmarks;

/// <summary>A thousand leaves in the air, moved and prepared for the card.</summary>
static class ParticleBenchmark
{
    public static void Run()
    {
        using CountingDevice device = new();
        using Session session = new(new SessionSettings { Graphics = device, Time = new SteppedTimeSource() });
        new SceneObject("camera").Add<Camera>().Transform.Position = new(0, 0, -10);
        SceneObject tree = new("tree");
        ParticleRenderer renderer = tree.Add<ParticleRenderer>();
        (renderer.Shapes, renderer.SharedMaterial) = ([Primitives.Create(Primitive.Sphere)], new Material(Shaders.VertexColor));
        ParticleSystem leaves = tree.Add<ParticleSystem>();
        // Rate times Life gives the number in the air: 1000 x 1 = 1000, once as many vanish as
        // appear. Measure's warm-up ticks come first, so timing doesn't begin with an empty
        // system.
        leaves.Rate = 1000;
        leaves.Life = 1;
        leaves.Area = new(10, 10);
        leaves.Tumbles = true;
        leaves.Sway = 1;
        leaves.SizeOverLife = Curve.EaseInOut(0, 1, 1, 0);
        Measure.Milliseconds($"1,000 particles of {renderer.Shapes[0].Vertices.Length} corners", session.Tick, goal: 1);
    }
}
