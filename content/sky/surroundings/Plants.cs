using Packer;
using Packer.Art;
using Quillory.Environment;

namespace Content.Sky;

/// <summary>Flowers and grass that bend in the wind.</summary>
static class Plants
{
    const string Bending = "content/sky/plants/Bending.material";

    static readonly string[] s_Kinds = ["tulip-", "daisy-", "bell-", "poppy-", "grass-"];

    public static void AddAssets(Workbench bench)
    {
        bench.Material(Bending, static () => new Material(Shaders.Slope));
        Eyes.AddAssets(bench);
    }

    public static void AddTo(Land land)
    {
        int count = 0;
        foreach (ArtPart part in land.Sheet["ground"].Parts.Where(part => Array.Exists(s_Kinds, part.Name.StartsWith) && !land.IsTaken(part.Name)))
            Bend<PlantController>(land.Whole(part.Name).Transform.Children[0].SceneObject, count++ * 0.31f);
    }

    /// <param name="phase">So that no two neighbours bend alike.</param>
    public static T Bend<T>(SceneObject plant, float phase) where T : PlantController, new()
    {
        plant.Find<MeshRenderer>()?.SharedMaterial = Author.Asset<Material>(Bending);
        T controller = Author.Add<T>(plant);
        controller.Offset = new(phase % 1, phase * 1.7f % 1);
        return controller;
    }
}
