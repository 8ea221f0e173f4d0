/*
 * Times copying a made-up character. Run has MakeCharacter build the tree once, copies that same
 * tree in each round and destroys the copy in between. MakeCharacter ties the parts together
 * through Limb, so a copy has references to reproduce besides the tree. LoadBenchmark builds its
 * scene with the same method, so a change to it moves the figures of both.
 */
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

/// <summary>Times the copy of a character as the creator shows a dozen of: 150 objects, tied together by references, each with a mesh in colours of its own.</summary>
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

    /// <summary>
    /// The count includes the root: 150 gives the root and 149 parts, and 1 or less gives the root
    /// alone.
    /// </summary>
    internal static SceneObject MakeCharacter(int objects)
    {
        SceneObject root = Author.Object("character");
        Material material = new(Shaders.ColorSwap, "skin");
        Assets.Adopt("skin", material);
        Mesh[] meshes = [.. Enumerable.Range(0, 12).Select(MakePart)];
        PropertyBlock colors = new();
        colors.SetInt(ShaderProperty.Id("_ColorsCount"), 4);
        SceneObject at = root;
        Limb? last = null;
        for (int i = 1; i < objects; i++)
        {
            // Each fifth part starts again at the root and the others hang from the part before: 5
            // is below the root, 6 below 5, and so on to 9 below 8. No chain is longer than five.
            at = Author.Object($"part {i}", i % 5 == 0 ? root : at);
            // Next leads back to the part made before, across chains too, and is null in part 1.
            Limb limb = at.Add<Limb>();
            (limb.Next, limb.Joints) = (last, [at.Transform, at.Transform.Parent!]);
            last = limb;
            at.Add<MeshFilter>().SharedMesh = meshes[i % meshes.Length];
            MeshRenderer renderer = at.Add<MeshRenderer>();
            renderer.SharedMaterial = material;
            colors.SetVectors(ShaderProperty.Id("_Colors"), [Vector4.One, new(i / 255f, 0.5f, 0.2f, 1), Vector4.UnitW, new(0.3f, i / 255f, 1, 1)]);
            renderer.SetProperties(colors);
        }
        return root;
    }

    static Mesh MakePart(int number)
    {
        (Vector3[] vertices, Color32[] colors, int[] indices) = PictureBenchmark.Blob(number);
        Mesh mesh = new($"part {number}");
        mesh.SetVertices(vertices);
        mesh.SetColors(colors);
        mesh.SetIndices(indices);
        Assets.Adopt(mesh.Name, mesh);
        return mesh;
    }
}
