using Packer;
using Packer.Art;
using Quillory.Environment;

namespace Content.Sky;

/// <summary>Trees in blossom, which lose some of it when the flyer brushes past.</summary>
static class Blossoms
{
    /// <summary>How many petals of each tree can be in the air at once.</summary>
    const int Petals = 18;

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
                AddTriggers(dispenser, crown);
                Rock(crown.SceneObject);
            }
            Mobiles.Sway(tree, "lanterns-", 5, 3.2f, 0);
            Mobiles.Sway(tree, "hive-wing-", 30, 0.2f, 0);
            for (int bee = 1; bee <= 3; bee++)
                Mobiles.Sway(tree, $"hive-bee-{bee}", 9, 1.6f + 0.5f * bee, bee * 0.3f, bob: 0.07f);
            Eyes.Open(land, tree);
            Faces.Greet(tree);
            Author.Add<CherryPetalPool>(pool).Maximum = Petals;
            for (int petal = 0; petal < Petals; petal++)
                AddPetal(land.Bench, pool, petal);
        }
    }

    /// <summary>Lets a bunch of leaves never be quite still.</summary>
    public static void Rock(SceneObject leaves)
    {
        RotatingLeavesController rocking = Author.Add<RotatingLeavesController>(leaves);
        (rocking.Speed, rocking.RotationAmount) = (0.16f, 1.6f);
    }

    /// <summary>Adds the places where the flyer brushes petals off a bunch of leaves: three, before the leaves, so that the petals are seen.</summary>
    static void AddTriggers(SceneObject dispenser, Transform crown)
    {
        foreach (Vector3 place in (ReadOnlySpan<Vector3>)[new(-0.5f, -0.15f, -0.1f), new(0.1f, 0.4f, -0.1f), new(0.55f, -0.2f, -0.1f)])
        {
            SceneObject petal = Author.Object("Petal", dispenser);
            petal.Transform.LocalPosition = crown.LocalPosition with { Z = 0 } + place;
            SphereCollider reach = Author.Add<SphereCollider>(petal);
            (reach.Radius, reach.IsTrigger) = (0.3f, true);
            Author.Add<CherryPetalTrigger>(petal);
        }
    }

    static void AddPetal(Workbench bench, SceneObject pool, int number)
    {
        SceneObject petal = Author.Object("Petal", pool);
        Author.Add<CherryPetalController>(petal);
        // Pale ones are seen best before the blossoms.
        ArtPart drawing = bench.Drawing("weather")[$"petal-{(number % 4 == 0 ? 1 : 2 + number % 2)}"];
        SceneObject mesh = bench.PlaceWhole(drawing, petal);
        mesh.Name = "Mesh";
        mesh.Transform.LocalPosition = default;
    }
}
