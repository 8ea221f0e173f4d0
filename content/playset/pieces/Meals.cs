using DezoPlayset.Eating;
using DezoPlayset.Pieces;
using DezoPlayset.Spots.Splats;
using Packer;

namespace Content.Playset;

/// <summary>What can be eaten, and what is seen and heard of a meal, whoever eats.</summary>
static class Meals
{
    /// <summary>All that can be eaten, with the colours of its crumbs.</summary>
    static readonly Dictionary<string, string[]> s_Foods = new()
    {
        ["apple"] = ["#D9583B", "#FBEBD0", "#7FB069"], ["pear"] = ["#B9C557", "#FBEBD0"], ["carrot"] = ["#F08A4B", "#F4AE75", "#7FB069"],
        ["berry"] = ["#8B4F86", "#A06B90", "#7FB069"], ["cookie"] = ["#D79A5A", "#5F3B33", "#C48C55"], ["fish-bun"] = ["#E2A55C", "#C38E54"],
        ["sandwich"] = ["#FBE7C0", "#7FB069", "#D9583B", "#F6C445"], ["cake-slice"] = ["#F2A6A0", "#FFF6E4", "#F3CF8A"],
        ["juice-apple"] = ["#F6C445", "#FFF6E4"], ["juice-pear"] = ["#B9C557", "#FFF6E4"], ["juice-carrot"] = ["#F08A4B", "#FFF6E4"],
        ["juice-berry"] = ["#8B4F86", "#FFF6E4"], ["juice-half"] = ["#F08A4B", "#FFF6E4"],
    };

    /// <summary>The kind of piece that is left of a drink.</summary>
    public const string EmptyGlass = "glass-empty";

    public static IEnumerable<string> Drinks => s_Foods.Keys.Where(static food => food.StartsWith("juice-", StringComparison.Ordinal));

    /// <summary>The colour that most of a food has.</summary>
    public static Color ColorOf(string food) => Color.Parse(s_Foods[food][0]);

    /// <summary>Lets a piece of food be eaten, and be thrown into the trash can or the pond: there will be more.</summary>
    public static void MakeEdible(Piece piece)
    {
        if (s_Foods.TryGetValue(Dislikes.FoodOf(piece.SKU), out string[]? colors))
        {
            piece.IsEdible = true;
            piece.IsTrashable = true;
            piece.EdibleColors = [.. colors.Select(Color.Parse)];
        }
    }

    /// <summary>Lets every meal in the playset end in crumbs and a munch.</summary>
    public static void AddCrumbs(Workbench bench, PlaysetStage stage, Sounds sounds)
    {
        // Above the hand as well: whoever is carried can be fed.
        SceneObject all = stage.Scenery.Parent!;
        Author.Add<EatAudio>(all).Audio = sounds.Takes("munch");
        Author.Add<SplattingEatObserver>(all);
        // The rain has drops of its own.
        SceneObject crumbs = Author.Object("crumbs", stage.Scenery);
        FoodSplatDriver driver = Author.Add<FoodSplatDriver>(crumbs);
        driver.Density = 7;
        driver.Impact = 0.07f;
        driver.ImpactDeviation = 0.35f;
        driver.AngleDeviation = 0.5f;
        driver.GravityStrength = 0.004f;
        driver.Hold = 12;
        driver.Decay = 0.1f;
        Drops.AddPool(bench, crumbs, "pool", bench.Drawing("meadow-life")["crumb-1"], 1, 0.4f);
    }

    /// <summary>Adds a plate that eats what is put on it.</summary>
    public static SceneObject AddPlate(Workbench bench, SceneObject below, Vector2 place)
    {
        SceneObject plate = PlaysetStage.AddLayer("plate", below);
        plate.Transform.LocalPosition = new(place, plate.Transform.LocalPosition.Z);
        bench.Place(bench.Drawing("meadow-life")["plate"], plate).Transform.LocalPosition = default;
        SceneObject middle = PlaysetStage.AddLayer("middle", plate, new(0, 0.3f));
        Author.Add<SplatEmitter>(middle);
        return plate;
    }
}
