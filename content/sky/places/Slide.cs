using Content.Sky.Pictures;
using Packer;

namespace Content.Sky.Places;

/// <summary>The slide around its tower. Whoever lands on it slides down from there.</summary>
static class Slide
{
    /// <summary>The rims that hide the flyer's hooves, each with the number of the leg at which it ends. Behind the last one, the slide ends in a jump.</summary>
    static readonly (int Leg, string Rim)[] s_Rims = [(4, "top"), (10, "middle"), (15, "bottom")];

    static readonly Descent s_Way = new("slide",
    [
        new(0.45f, 4.6f), new(0.95f, 4.4f), new(1.5f, 4.02f), new(1.85f, 3.65f),
        new(1.6f, 3.34f), new(0.9f, 3.06f), new(0, 2.8f), new(-0.9f, 2.5f), new(-1.6f, 2.14f), new(-1.95f, 1.8f),
        new(-1.7f, 1.36f), new(-1, 1.02f), new(0, 0.72f), new(1, 0.42f), new(1.9f, 0.2f), new(2.7f, 0.14f),
        new(3.2f, 0.36f), new(3.5f, 0.52f),
    ], Out: new(3.5f, 1));

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, "slide/Poster", 1, static () => [Pose.Empty]);
        s_Way.AddAssets(bench, moment => Draw(bench, moment), "slide-down-1", "slide-down-2", "slide-down-3");
    }

    public static void AddTo(Land land) => s_Way.AddTo(land, land.Whole("slide"), new(-2, 0, 5.5f, 5.5f));

    static Pose Draw(Workbench bench, Moment moment)
    {
        if (moment.Left <= 0)
            return Pose.Empty;
        string? rim = Array.Find(s_Rims, rim => moment.Leg < rim.Leg).Rim;
        Pose rider = Drawings.Sitting(bench, moment.Left % 16 < 8 ? "ride-1" : "ride-0");
        // In the middle it slides to the left.
        Pose sliding = (rim == "middle" ? rider.Mirrored() : rider).At(moment.At, 1, (rim == "middle" ? -0.6f : 0.6f) * moment.Slope);
        return rim is null ? sliding : Pose.Together(sliding, Pose.Of(Drawings.Find(bench, $"slide-rim-{rim}")));
    }
}
