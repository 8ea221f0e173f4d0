using Packer;
using Quillory.Environment;

namespace Content.Sky;

/// <summary>Flowers and grass that bend in the wind.</summary>
static class Plants
{
    const string Bending = "content/sky/plants/Bending.material";

    static readonly string[] s_Kinds = ["tulip-", "daisy-", "bell-", "poppy-", "grass-", "front-", "winter-tuft-", "winter-bush-"];

    public static void AddAssets(Workbench bench) => bench.Material(Bending, static () => new Material(Shaders.Slope));

    public static void AddTo(Land land)
    {
        int count = 0;
        foreach (string part in land.Parts.Where(part => Array.Exists(s_Kinds, part.StartsWith) && !land.IsTaken(part)).ToArray())
            Bend<PlantController>(land.Whole(part).Transform.Children[0].SceneObject, count++ * 0.31f);
        // The whole tree leans by a hand at its top, and all of them together.
        foreach (string part in land.Parts.Where(static part => part.StartsWith("winter-pine-")).ToArray())
            Bend<PineNeedlesController>(land.Whole(part).Transform.Children[0].SceneObject, 0);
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
