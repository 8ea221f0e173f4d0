/*
 * Builds six bushes part by part from the ground sheet: leaves become bending plants, and hollows
 * get eyes and are tied to the leaves placed before them.
 */
using Packer.Art;
using Quillory.Environment;

namespace Content.Sky;

/// <summary>Bushes in which somebody lives, whose eyes follow the flyer.</summary>
static class Bushes
{
    public static void AddTo(Land land)
    {
        for (int i = 1; i <= 6; i++)
        {
            SceneObject bush = land.Stand($"bush-{i}");
            ArtPart drawn = land.Sheet["ground"][$"bush-{i}"];
            foreach (ArtPart part in drawn.Parts)
            {
                // The order of the parts matters: a leaf part ending in "-front" must come before
                // any hollow, as AddHollow looks among the children placed so far. Last throws if
                // there is none.
                if (part.Name.Contains("-hollow-"))
                    AddHollow(land, bush, part);
                else
                    Plants.Bend<BushController>(land.Bench.PlaceWhole(part, bush), i * 0.17f);
            }
        }
    }

    static void AddHollow(Land land, SceneObject bush, ArtPart drawn)
    {
        SceneObject hollow = land.Bench.PlaceMesh(drawn, bush);
        foreach (ArtPart eyes in drawn.Parts)
            Eyes.Place(land.Bench, eyes, hollow);
        // It goes with the leaves that it lies in.
        Author.Add<PlantFollower>(hollow).PlantController = bush.Transform.Children.Last(static part => part.Name.EndsWith("-front")).Find<PlantController>();
    }
}
