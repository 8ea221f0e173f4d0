using Packer;
using Packer.Art;
using Quillory.Environment;

namespace Content.Sky;

/// <summary>Trees in blossom, which lose some of it when the flyer brushes past.</summary>
static class Blossoms
{
    /// <summary>Of each tree. More can't be in the air at once.</summary>
    const int Petals = 12;

    public static void AddTo(Land land)
    {
        for (int i = 1; i <= 3; i++)
        {
            SceneObject tree = land.Jointed($"blossom-{i}");
            SceneObject dispenser = Author.Object("Petals", tree), pool = Author.Object("Pool", tree);
            Author.Add<CherryPetalDispenser>(dispenser);
            dispenser.AddVoices().WithTakes("LeafHit", "petals");
            dispenser.AddVoices().WithTakes("LeafHit", "leaf-rustle", 0.7f);
            foreach (Transform crown in tree.Transform.Children[0].Children.Where(static part => part.Name.Contains("-crown-") && !part.Name.EndsWith("-back")))
            {
                AddTrigger(dispenser, crown);
                Rock(crown.SceneObject);
            }
            Author.Add<CherryPetalPool>(pool).Maximum = Petals;
            for (int petal = 0; petal < Petals; petal++)
                AddPetal(land.Bench, pool, petal);
        }
    }

    /// <summary>A bunch of leaves that is never quite still.</summary>
    public static void Rock(SceneObject leaves)
    {
        RotatingLeavesController rocking = Author.Add<RotatingLeavesController>(leaves);
        (rocking.Speed, rocking.RotationAmount) = (0.16f, 1.6f);
    }

    /// <summary>Before the leaves, so that the petal is seen.</summary>
    static void AddTrigger(SceneObject dispenser, Transform crown)
    {
        SceneObject place = Author.Object("Petal", dispenser);
        place.Transform.LocalPosition = crown.LocalPosition with { Z = -0.1f };
        SphereCollider reach = Author.Add<SphereCollider>(place);
        (reach.Radius, reach.IsTrigger) = (0.55f, true);
        Author.Add<CherryPetalTrigger>(place);
    }

    static void AddPetal(Workbench bench, SceneObject pool, int number)
    {
        SceneObject petal = Author.Object("Petal", pool);
        Author.Add<CherryPetalController>(petal);
        ArtPart drawing = bench.Drawing("flight-spring")["bench"][$"petal-{number % 3 + 1}"];
        SceneObject mesh = bench.PlaceWhole(drawing, petal);
        mesh.Name = "Mesh";
        mesh.Transform.LocalPosition = default;
    }
}
