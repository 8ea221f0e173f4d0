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
    public static void Run()
    {
        using Session session = new(new SessionSettings { Time = new SteppedTimeSource() });
        SceneObject character = MakeCharacter(150);
        SceneObject? copy = null;
        Measure.Milliseconds("a copy of a character of 150 objects, awake", () => copy = character.Copy(), 0.5, rounds: 3000, between: () =>
        {
            copy?.Destroy();
            session.Tick();
        });
    }

    internal static SceneObject MakeCharacter(int objects)
    {
        SceneObject root = Author.Object("character");
        Mesh mesh = new("part");
        Assets.Adopt("part", mesh);
        SceneObject at = root;
        Limb? last = null;
        for (int i = 1; i < objects; i++)
        {
            at = Author.Object($"part {i}", i % 5 == 0 ? root : at);
            Limb limb = at.Add<Limb>();
            (limb.Next, limb.Joints) = (last, [at.Transform, at.Transform.Parent!]);
            last = limb;
            at.Add<Skin>().Mesh = mesh;
        }
        return root;
    }
}
