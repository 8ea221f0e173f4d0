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

    /// <summary>The kinds of all that is left after a bite of something.</summary>
    public static IEnumerable<string> Leftovers => s_Foods.Values.SelectMany(RestsOf);

    /// <summary>The food that a kind is, whole or not: "carrot" for "carrot-bitten-1".</summary>
    public static string FoodOf(string kind) => kind.Split("-bitten")[0];

    /// <summary>The food that an animal only tries, whole or not; none for whoever eats everything.</summary>
    public static PieceSKUList? Of(string animal, SceneObject below) =>
        s_Foods.TryGetValue(animal, out string? food) ? Kinds.AddList(below, [food, .. RestsOf(food)]) : null;

    /// <summary>Lets an animal throw away the rest of its food, and empty glasses, on the ground of the playset.</summary>
    /// <param name="kinds">The kinds of piece that the animal can be once it is in play.</param>
    public static void ThrowAway(SceneObject animal, PlaysetStage stage, params ReadOnlySpan<string> kinds)
    {
        if (stage.Ground is not { } ground)
            return;
        PoopDriver driver = Leavings.Add(animal, ground, ground.FindBelow<FloorSegment>()!, kinds);
        // Nearly straight up, and down beside it, or below whoever is carried.
        driver.IsEverywhere = true;
        driver.Rarity = int.MaxValue;
        driver.Force = 0.27f;
        driver.MinAngle = 162;
        driver.MaxAngle = 168;

        SceneObject map = Leavings.AddMap(driver);
        foreach (string drink in Meals.Drinks)
            Kinds.Map(map, drink, Meals.EmptyGlass);
        for (int bite = 0; bite < Bites && s_Foods.TryGetValue(animal.Name, out string? food); bite++)
            Kinds.Map(map, bite == 0 ? food : Bitten(food, bite - 1), Bitten(food, bite));
    }

    static IEnumerable<string> RestsOf(string food) => Enumerable.Range(0, Bites).Select(bite => Bitten(food, bite));
    static string Bitten(string food, int bite) => $"{food}-bitten-{bite}";
}
