using Packer;
using Quillory.Environment;

namespace Content.Sky;

/// <summary>Flowers that bend in the wind, and grass and bushes that lean.</summary>
static class Plants
{
    const string Bending = "content/sky/plants/Bending.material";

    static readonly string[] s_Flowers = ["tulip-", "daisy-", "bell-", "poppy-"], s_Clumps = ["grass-", "front-", "winter-tuft-", "winter-bush-"];

    public static void AddAssets(Workbench bench) => bench.Material(Bending, static () => new Material(Shaders.Slope));

    public static void AddTo(Land land)
    {
        int count = 0;
        foreach (string part in Free(s_Flowers))
            Bend<PlantController>(land.Whole(part).Transform.Children[0].SceneObject, count++ * 0.31f);
        foreach (string part in Free(s_Clumps))
        {
            // They are broad: bent like a flower, they would lift one side off the ground.
            BushController clump = Bend<BushController>(land.Whole(part).Transform.Children[0].SceneObject, count++ * 0.31f);
            (clump.MinSlope, clump.MaxSlope) = (default, new(0.08f, 0));
        }
        // The whole tree leans by a hand at its top, and all of them together.
        foreach (string part in land.Parts.Where(static part => part.StartsWith("winter-pine-")).ToArray())
            Bend<PineNeedlesController>(land.Whole(part).Transform.Children[0].SceneObject, 0);

        string[] Free(string[] kinds) => [.. land.Parts.Where(part => Array.Exists(kinds, part.StartsWith) && !land.IsTaken(part))];
    }

    /// <param name="phase">Where in its sway the plant begins, in parts of a full turn. Neighbours begin elsewhere, so that no two bend alike.</param>
    public static T Bend<T>(SceneObject plant, float phase) where T : PlantController, new()
    {
        plant.Find<MeshRenderer>()?.SharedMaterial = Author.Asset<Material>(Bending);
        T controller = Author.Add<T>(plant);
        controller.Offset = new(phase % 1, phase * 1.7f % 1);
        return controller;
    }
}
