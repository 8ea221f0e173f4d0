/*
 * Passes two calls on to the places: AddAssets prepares those of both seasons in one go, while
 * AddTo puts only those of the land's own season into it. A new place therefore needs a line in
 * AddAssets and one in the branch of its season.
 */
using Content.Sky.Places;
using Packer;
using Quillory;

namespace Content.Sky;

/// <summary>What plays with the flyer, place by place. Each has a file of its own in places/.</summary>
static class Actions
{
    public static void AddAssets(Workbench bench)
    {
        Site.AddAssets(bench);
        Swing.AddAssets(bench);
        Slide.AddAssets(bench);
        House.AddAssets(bench);
        Pump.AddAssets(bench);
        Burrow.AddAssets(bench);
        HollowTrees.AddAssets(bench);
        Mushrooms.AddAssets(bench);
        Squirrel.AddAssets(bench);
        WinterHouse.AddAssets(bench);
        WinterPump.AddAssets(bench);
        Railway.AddAssets(bench);
        Sledge.AddAssets(bench);
        Dens.AddAssets(bench);
        Igloos.AddAssets(bench);
        Snowmen.AddAssets(bench);
        Owls.AddAssets(bench);
    }

    public static void AddTo(Land land)
    {
        // Any season but spring gets the winter places. Land picks its drawing and LandLayer its
        // layers by the same test, so the parts that the places ask for match the season.
        if (land.Season == MenuButtonType.Spring)
        {
            Swing.AddTo(land);
            Slide.AddTo(land);
            House.AddTo(land);
            Pump.AddTo(land);
            Burrow.AddTo(land);
            HollowTrees.AddTo(land);
            Mushrooms.AddTo(land);
            Squirrel.AddTo(land);
        }
        else
        {
            WinterHouse.AddTo(land);
            WinterPump.AddTo(land);
            Railway.AddTo(land);
            Sledge.AddTo(land);
            Dens.AddTo(land);
            Igloos.AddTo(land);
            Snowmen.AddTo(land);
            Owls.AddTo(land);
        }
    }
}
