using Content.Sky.Pictures;
using Packer;

namespace Content.Sky.Places;

/// <summary>The hill of ice, and the sledge that comes to whoever lands on it.</summary>
static class Sledge
{
    const float Tilt = 0.8f;

    /// <summary>How many pictures the empty sledge rests at the end of the ice, and in how many it goes back to the top.</summary>
    const int Rests = 3, GoesBack = 37;

    static readonly Vector2 s_Seat = new(-0.08f, 0.3f), s_Top = new(-3.52f, 3.35f);

    static readonly Descent s_Way = new("sledge",
    [
        s_Top + s_Seat, new(-2.7f, 3.52f), new(-1.98f, 2.92f), new(-1.38f, 2.44f), new(-0.68f, 2.36f), new(0.02f, 2.26f), new(0.62f, 1.8f),
        new(1.22f, 1.36f), new(1.88f, 1.3f), new(2.54f, 1.18f), new(3.22f, 0.74f), new(3.92f, 0.46f), new(4.3f, 0.4f),
        // It runs into the snow before the den, the flyer leaps off.
        new(4.4f, 0.6f), new(4.42f, 0.9f),
    ], Out: new(4.42f, 1.38f)) { Carrier = (s_Seat, Tilt), Waits = [0, 9, 13], AfterExit = Rests + GoesBack };

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, "sledge/Poster", 1, () => [Drawings.InPlace(bench, "winter-sledge")]);
        s_Way.AddAssets(bench, moment => Draw(bench, moment), "snow-slide-1", "snow-slide-2", "snow-slide-3");
    }

    public static void AddTo(Land land)
    {
        SceneObject stand = land.Stand("winter-slide");
        land.Bench.PlaceScenery(land.Sheet["winter-slide"].Only("hill", static part => part != "sledge"), stand);
        s_Way.AddTo(land, stand, new(-4.5f, 0, 10, 5));
    }

    static Pose Draw(Workbench bench, Moment moment)
    {
        Pose sledge = Pose.Of(Drawings.Find(bench, "winter-sledge"));
        if (moment.Leg >= s_Way.Leap)
        {
            // Alone it goes back to where it is found the next time.
            (Vector2 at, float slope) = s_Way.Back(Smoothing.Step(Math.Clamp((1f - moment.Left - Rests) / GoesBack, 0, 1)));
            sledge = sledge.At(at - s_Seat, 1, Tilt * slope);
            return moment.Left > 0 ? Pose.Together(sledge, Rider(moment.At, Tilt * moment.Slope)) : sledge;
        }
        return moment.Waiting is { } flyer
            ? Pose.Together(sledge.At(moment.At - s_Seat, 1, Tilt * moment.Slope), Drawings.Flying(bench, $"hover-{moment.Left % 8}", isCold: true).At(flyer))
            : Pose.Together(sledge, Rider(s_Seat, 0)).At(moment.At - s_Seat, 1, Tilt * moment.Slope);

        Pose Rider(Vector2 at, float angle) => Drawings.Sitting(bench, moment.Left % 16 < 8 ? "ride-1" : "ride-0", isCold: true).At(at, 1, angle);
    }
}
