using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;
using DezoPlayset.Pooping;
using DezoPlayset.Sockets;
using Packer.Art;

namespace Content.Meadow;

/// <summary>The potty. Whoever eats on it leaves something behind, which is found when they get up.</summary>
static class Potty
{
    const string Brown = "poop-brown";

    /// <summary>The foods that can be told afterwards, by the colour of what is left behind.</summary>
    static readonly (string Food, string Poop)[] s_Colors =
    [
        ("berry", "poop-berry"), ("juice-berry", "poop-berry"),
        ("carrot", "poop-carrot"), ("carrot-bitten-0", "poop-carrot"), ("carrot-bitten-1", "poop-carrot"), ("juice-carrot", "poop-carrot"),
    ];

    /// <param name="places">Where else the poop can be put.</param>
    public static void AddTo(MeadowKit kit, params ReadOnlySpan<Socket> places)
    {
        // On the path, so that whoever is put down before it isn't far below its seat.
        SceneObject potty = new Site(kit, "potty").AddLayer("potty", 424, 772);
        ArtPart drawing = kit.Life("potty");
        SceneObject back = PlaysetStage.AddLayer("back", potty);
        Socket seat = Stacks.AddSeat(potty, "seat", new(0, 0.45f), 0.9f);
        Author.Add<LockAttachedLegs>(seat.SceneObject).HideLegsToo = true;
        SceneObject front = PlaysetStage.AddLayer("front", potty);
        foreach (ArtPart part in drawing.Parts)
            kit.Bench.PlaceWhole(part, part.Name == "potty-front" ? front : back);
        kit.Answers.Add(drawing.ToSingleMesh()!.Bounds, front, Springs.Give(potty, 1.4f), "land-wood");

        PoopDriver driver = Leavings.Add(potty, seat, AddBottom(potty), [.. Nature.All, .. CrewPieces.Members]);
        (driver.PoopSKU, driver.Audio) = (Brown, kit.Sounds.Takes("potty"));
        SceneObject map = Leavings.AddMap(driver);
        foreach ((string food, string poop) in s_Colors)
            Kinds.Map(map, food, poop);

        string[] kinds = [Brown, .. s_Colors.Select(static color => color.Poop).Distinct()];
        foreach (string kind in kinds)
            kit.Toys.Stock(kind, 4);
        SnapOnlyOnto rule = Author.Add<SnapOnlyOnto>(potty);
        (rule.Kinds, rule.Places) = (Kinds.AddList(potty, kinds), [seat, .. places]);
        kit.Stage.AddRule(rule);
    }

    /// <summary>Adds the bottom of the potty, on which the poop lands even if it begins below it.</summary>
    static FloorPath AddBottom(SceneObject potty)
    {
        SceneObject bottom = Author.Object("bottom", potty);
        for (int side = -1; side <= 1; side += 2)
        {
            SceneObject end = Author.Object("end", bottom);
            end.Transform.LocalPosition = new(0.5f * side, 0, 0);
            Author.Add<Moveable>(end);
        }
        FloorPath floor = Author.Add<FloorPath>(bottom);
        floor.Thickness = 2;
        return floor;
    }
}
