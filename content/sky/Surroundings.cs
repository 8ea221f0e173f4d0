using Quillory;

namespace Content.Sky;

/// <summary>The weather, and all that moves by itself, kind by kind. Each has a file of its own in surroundings/.</summary>
static class Surroundings
{
    public static void AddAssets(Packer.Workbench bench)
    {
        Clouds.AddAssets(bench);
        Balloons.AddAssets(bench);
        Dandelions.AddAssets(bench);
        Apples.AddAssets(bench);
        Plants.AddAssets(bench);
        Eyes.AddAssets(bench);
    }

    public static void AddTo(Land land)
    {
        Weather.AddTo(land);
        Clouds.AddTo(land);
        Mobiles.AddTo(land);
        Plants.AddTo(land);
        if (land.Season != MenuButtonType.Spring)
            return;
        Balloons.AddTo(land);
        Butterflies.AddTo(land);
        Blossoms.AddTo(land);
        Dandelions.AddTo(land);
        Apples.AddTo(land);
        Bushes.AddTo(land);
        Birches.AddTo(land);
    }
}
