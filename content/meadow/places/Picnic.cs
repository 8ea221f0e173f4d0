using Content.Playset;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using Packer.Art;

namespace Content.Meadow;

/// <summary>A blanket between two stumps, with something to eat.</summary>
static class Picnic
{
    /// <returns>The stump on which flowers grow.</returns>
    public static Socket AddTo(MeadowKit kit)
    {
        Site site = new(kit, "picnic");
        // Behind whoever stands in the basket.
        SceneObject line = site.AddLayer("bunting", 0, 0);
        SceneObject stump = site.AddLayer("stump", 690, 614), farStump = site.AddLayer("far stump", 54, 612);
        SceneObject blanket = site.AddLayer("blanket", 915, 641), basket = site.AddLayer("basket", 998, 617);
        ArtPart drawn = kit.Standing("picnic");
        site.Draw(stump, drawn["stump-1"], default(Vector2));
        site.Draw(farStump, drawn["stump-2"], default(Vector2));
        site.Draw(blanket, drawn["picnic-blanket"], default(Vector2)).Transform.LocalScale = new(0.88f, 1, 1);
        Basket.AddTo(kit, basket, drawn["picnic-basket"]);
        // Its far end is tied to the slide's tower.
        ArtPart bunting = kit.Standing("bunting");
        foreach (ArtPart part in bunting.Parts.Where(static part => part.Name != "bunting-pole"))
            site.Draw(line, part);
        Socket flowers = AddStump(kit, site.AddLayer("earth", 690, 582));
        site.AddFloor("blanket", (735, 653), (1090, 653));
        AddPlate(kit, site.AddLayer("plate", 784, 666), "sandwich");
        AddPlate(kit, site.AddLayer("plate", 892, 672), "cake-slice");
        // There is room for one. The next one stands on the lantern, where both are seen.
        kit.Toys.Add("lantern", Stacks.AddPlace(farStump, "other stump", new(0, 0.42f)), 0);
        Fireflies.Attract(kit.Stage.Supply.TemplateOf("lantern").SceneObject);
        return flowers;
    }

    /// <summary>Adds the earth on a stump, where poop becomes a hat of daisies: it is good for flowers, they say.</summary>
    static Socket AddStump(MeadowKit kit, SceneObject stump)
    {
        MapPieceSpawnerDriver earth = Swaps.Add(stump, default, 1, kit.Sounds.Takes("squish"), kit.Sounds.Takes("leaf-rustle"));
        foreach (string poop in (string[])["poop-brown", "poop-berry", "poop-carrot"])
            Kinds.Map(Swaps.MapOf(earth), poop, "hat-daisies");
        kit.Toys.Stock("hat-daisies", 50);
        return earth.Socket!;
    }

    static void AddPlate(MeadowKit kit, SceneObject plate, string food)
    {
        kit.Bench.Place(kit.Life("plate"), plate).Transform.LocalPosition = default;
        Socket socket = Stacks.AddPlace(plate, "on the plate", new(0, 0.08f));
        kit.Toys.Stock(food, 0);
        kit.Stage.Supply.Place(food, socket, default);
    }
}
