using Content.Playset;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using Packer.Art;

namespace Content.Meadow;

/// <summary>A blanket between two stumps, with something to eat.</summary>
static class Picnic
{
    /// <returns>The stump on which flowers grow.</returns>
    public static Socket AddTo(Materials materials)
    {
        Site site = new(materials, "picnic");
        SceneObject picnic = site.AddLayer("picnic", 830, 650), basket = site.AddLayer("basket", 975, 628);
        ArtPart drawn = materials.Standing("picnic");
        site.Draw(picnic, drawn, "stump-1", "stump-2", "picnic-blanket");
        Basket.AddTo(materials, basket, drawn.Parts.Single(static part => part.Name == "picnic-basket"));
        // Its far end is tied to the slide's tower.
        ArtPart bunting = materials.Standing("bunting");
        SceneObject line = site.AddLayer("bunting", 0, 0);
        foreach (ArtPart part in bunting.Parts.Where(static part => part.Name is not ("bunting-pole" or "bunting-flag-7")))
            site.Draw(line, part);
        Socket stump = AddStump(materials, site.AddLayer("stump", 598, 590));
        Socket blanket = site.AddFloor("blanket", (625, 662), (1040, 662)), farStump = site.AddFloor("other stump", (1040, 584), (1096, 584));
        materials.Toys.Add("teapot", blanket, Meadow.Place(655, 0).X);
        AddPlate(materials, site.AddLayer("plate", 795, 674), "sandwich");
        AddPlate(materials, site.AddLayer("plate", 893, 690), "cake-slice");
        materials.Toys.Add("lantern", farStump, Meadow.Place(1068, 0).X);
        Sky.Attract(materials.Stage.Supply.TemplateOf("lantern").SceneObject);
        return stump;
    }

    /// <summary>Whatever lies there is good for flowers, they say.</summary>
    static Socket AddStump(Materials materials, SceneObject stump)
    {
        MapPieceSpawnerDriver earth = Swaps.Add(stump, default, 1, materials.Sounds.Takes("squish"), materials.Sounds.Takes("leaf-rustle"));
        foreach (string poop in (string[])["poop-brown", "poop-berry", "poop-carrot"])
            Kinds.Map(Swaps.MapOf(earth), poop, "hat-daisies");
        materials.Toys.Stock("hat-daisies", 6);
        return earth.Socket!;
    }

    static void AddPlate(Materials materials, SceneObject plate, string food)
    {
        materials.Bench.Place(materials.Life("plate"), plate).Transform.LocalPosition = default;
        Socket socket = House.AddPlace(plate, "on the plate", new(0, 0.08f), 1, isSeat: false);
        materials.Toys.Stock(food, 0);
        materials.Stage.Supply.Place(food, socket, default);
    }
}
