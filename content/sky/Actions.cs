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
    }

    public static void AddTo(Land land)
    {
        if (land.Season != MenuButtonType.Spring)
            return;
        Swing.AddTo(land);
        Slide.AddTo(land);
        House.AddTo(land);
        Pump.AddTo(land);
        Burrow.AddTo(land);
        HollowTrees.AddTo(land);
        Mushrooms.AddTo(land);
        Squirrel.AddTo(land);
    }
}
