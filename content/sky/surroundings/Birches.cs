/*
 * Sets up two birches, making each crown rock and hanging one leaf at it. The leaf gets a branch
 * object of its own under the birch, beside the drawn crown and not inside it.
 */
using Packer;
using Quillory.Environment;

namespace Content.Sky;

/// <summary>Birches that lose a leaf now and then.</summary>
static class Birches
{
    public static void AddTo(Land land)
    {
        for (int i = 1; i <= 2; i++)
        {
            SceneObject birch = land.Jointed($"birch-{i}");
            foreach (Transform crown in birch.Transform.Children[0].Children.Where(static part => part.Name.Contains("-crown-")).ToArray())
            {
                Blossoms.Rock(crown.SceneObject);
                AddLeaf(land.Bench, birch, crown);
            }
        }
    }

    static void AddLeaf(Workbench bench, SceneObject birch, Transform crown)
    {
        SceneObject branch = Author.Object("Branch", birch);
        // The position is copied from the crown but counts from the birch, so the two agree only
        // while the drawn tree lies unmoved and unscaled in it.
        branch.Transform.LocalPosition = crown.LocalPosition with { Z = 0 };
        SceneObject leaf = bench.PlaceWhole(bench.Drawing("weather")["leaf-1"], branch);
        (leaf.Transform.LocalPosition, leaf.Transform.LocalScale) = (default, new(0.5f, 0.5f, 1));
        Author.Add<LeafMove>(leaf);
    }
}
