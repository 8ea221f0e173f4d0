using Content.Sky.Pictures;
using Packer;

namespace Content.Sky.Places;

/// <summary>The slide around its tower. Whoever lands on it slides down from there.</summary>
static class Slide
{
    static readonly Descent s_Way = new("slide",
    [
        new(0.46f, 4.51f), new(1.03f, 4.31f), new(1.56f, 4),
        // In a bend it goes straight down, and turns round.
        new(2.01f, 3.66f), new(2.01f, 3.23f),
        new(1.3f, 2.79f), new(0.51f, 2.58f), new(-0.28f, 2.36f), new(-1.07f, 2.11f),
        new(-1.78f, 1.79f), new(-1.78f, 1.22f),
        new(-0.92f, 0.87f), new(-0.04f, 0.64f), new(0.83f, 0.39f), new(1.72f, 0.17f), new(2.62f, 0.14f),
        new(3.2f, 0.36f), new(3.5f, 0.52f),
    ], Out: new(3.5f, 1));

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, "slide/Poster", 1, static () => [Pose.Empty]);
        s_Way.AddAssets(bench, moment => Draw(bench, moment), "slide-down-1", "slide-down-2", "slide-down-3");
    }

    public static void AddTo(Land land) => s_Way.AddTo(land, land.Whole("slide"), new(-2, 0, 5.5f, 5.5f));

    static Pose Draw(Workbench bench, Moment moment) => moment.Left <= 0 ? Pose.Empty : DrawFlyer(bench, moment).At(moment.At, 1, 0.6f * moment.Side * moment.Slope);

    static Pose DrawFlyer(Workbench bench, in Moment moment)
    {
        float side = moment.Side;
        if (MathF.Abs(side) > 0.9f)
        {
            Pose rider = Drawings.Sitting(bench, moment.Left % 16 < 8 ? "ride-1" : "ride-0");
            return side < 0 ? rider.Mirrored() : rider;
        }
        // These are drawn standing.
        float ahead = 70 * side, apart = 45 * (1 - MathF.Abs(side));
        return Drawings.Sitting(bench, $"turn-{MathF.Round(6.5f + 6.5f * side)}").Turn("leg-left", ahead + apart).Turn("leg-right", ahead - apart).At(new(0, -0.06f));
    }
}
