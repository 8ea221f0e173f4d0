using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;
using DezoPlayset.Pooping;

namespace Content.Playset;

/// <summary>
/// The food that an animal only tries. What is left of it flies over its shoulder, a bite smaller each time, for somebody else to
/// enjoy.
/// </summary>
static class Dislikes
{
    const int Bites = 2;

    static readonly Dictionary<string, string> s_Foods = new()
        { ["rabbit"] = "fish-bun", ["cat"] = "carrot", ["bird"] = "sandwich", ["hedgehog"] = "cake-slice", ["pony"] = "cookie" };

    /// <summary>All that is left after a bite of something.</summary>
    public static IEnumerable<string> Leftovers => s_Foods.Values.SelectMany(static food => Enumerable.Range(0, Bites).Select(bite => Bitten(food, bite)));

    /// <summary>"carrot-bitten-1" is a carrot.</summary>
    public static string FoodOf(string kind) => kind.Split("-bitten")[0];

    /// <summary>None for whoever eats everything.</summary>
    public static PieceSKUList? Of(string animal, SceneObject below)
    {
        if (!s_Foods.TryGetValue(animal, out string? food))
            return null;
        SceneObject list = Author.Object("dislikes", below);
        List(list, food);
        for (int bite = 0; bite < Bites; bite++)
            List(list, Bitten(food, bite));
        return Author.Add<PieceSKUList>(list);
    }

    /// <summary>Lets it throw away the rest, on the ground of the playset.</summary>
    /// <param name="delay">From the bite on, in seconds.</param>
    public static void ThrowAway(SceneObject animal, PlaysetStage stage, float delay)
    {
        if (stage.Ground is not { } ground || !s_Foods.TryGetValue(animal.Name, out string? food))
            return;
        SceneObject thrower = Author.Object("throws away", animal);
        Author.Add<PoopingEatObserver>(animal);
        PoopDriver driver = Author.Add<PoopDriver>(thrower);
        (driver.Socket, driver.Delay, driver.Rarity) = (ground, delay, int.MaxValue);
        // Nearly straight up, and down beside it.
        (driver.Force, driver.MinAngle, driver.MaxAngle) = (0.27f, 162, 168);
        driver.Dropper = Author.Add<Dropper>(thrower);
        driver.Dropper.GravityStrength = 0.015f;
        driver.Floorer = Author.Add<Floorer>(thrower);
        driver.Floorer.Floor = ground.FindBelow<FloorSegment>();
        SceneObject self = Author.Object("self", thrower);
        List(self, animal.Name);
        driver.PoopingPieceList = Author.Add<PieceSKUList>(self);

        Author.Add<MapPieceSpawner>(thrower);
        SceneObject map = Author.Object("leftovers", thrower);
        Author.Add<PieceSKUMap>(map);
        for (int bite = 0; bite < Bites; bite++)
        {
            PieceSKUMapping mapping = Author.Add<PieceSKUMapping>(map);
            (mapping.InputSKU, mapping.OutputSKU) = (bite == 0 ? food : Bitten(food, bite - 1), Bitten(food, bite));
        }
    }

    static string Bitten(string food, int bite) => $"{food}-bitten-{bite}";

    static void List(SceneObject list, string kind) => Author.Add<SerializedPieceSKU>(list).SKU = kind;
}
