using DezoPlayset.Sockets;
using Packer.Art;

namespace Content.Meadow;

/// <summary>A blanket between two stumps, with something to eat.</summary>
static class Picnic
{
    public static void AddTo(Materials materials)
    {
        Site site = new(materials, "picnic");
        site.Draw("picnic");
        // Its far end is tied to the slide's tower.
        ArtPart bunting = materials.Standing("bunting");
        SceneObject line = site.AddLayer("bunting", 0, 0);
        foreach (ArtPart part in bunting.Parts.Where(static part => part.Name is not ("bunting-pole" or "bunting-flag-7")))
            site.Draw(line, part);
        Socket blanket = site.AddFloor("blanket", (625, 662), (1040, 662));
        Socket nearStump = site.AddFloor("stump", (570, 590), (626, 590)), farStump = site.AddFloor("other stump", (1040, 584), (1096, 584));
        materials.Toys.Add("teapot", blanket, Meadow.Place(705, 0).X);
        materials.Toys.Add("sandwich", blanket, Meadow.Place(815, 0).X);
        materials.Toys.Add("cake-slice", blanket, Meadow.Place(985, 0).X);
        materials.Toys.Add("hat-straw", nearStump, Meadow.Place(598, 0).X);
        materials.Toys.Add("lantern", farStump, Meadow.Place(1068, 0).X);
        Sky.Attract(materials.Stage.Supply.TemplateOf("lantern").SceneObject);
    }
}
