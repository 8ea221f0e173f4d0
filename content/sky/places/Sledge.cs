using Content.Sky.Pictures;
using Packer;

namespace Content.Sky.Places;

/// <summary>The hill of ice, and the sledge that comes to whoever lands on it.</summary>
static class Sledge
{
    const float Tilt = 0.8f;

    static readonly Vector2 s_Seat = new(-0.08f, 0.3f), s_Top = new(-3.52f, 3.28f);

    static readonly Descent s_Way = new("sledge",
    [
        s_Top + s_Seat, new(-2.72f, 3.53f), new(-1.98f, 2.92f), new(-1.38f, 2.44f), new(-0.68f, 2.36f), new(0.02f, 2.26f), new(0.62f, 1.8f),
        new(1.22f, 1.36f), new(1.88f, 1.3f), new(2.54f, 1.18f), new(3.22f, 0.74f), new(3.8f, 0.48f), new(4.02f, 0.44f),
        // It stops before the den, the flyer leaps off.
        new(4.4f, 0.6f), new(4.42f, 0.9f),
    ], Out: new(4.42f, 1.38f)) { Carrier = (s_Seat, Tilt), Waits = [0, 9, 13] };

    public static void AddAssets(Workbench bench)
    {
        foreach (string book in (string[])["Poster", "Element1/Done", "Element2/Done", "Element3/Done"])
            PictureBook.Add(bench, $"sledge/{book}", 1, () => [Put(Pose.Of(Drawings.Find(bench, "winter-sledge")), s_Way.CarrierAt(0, 0))]);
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
        Vector3 place = s_Way.CarrierAt(moment);
        if (moment.Left <= 0)
            return Put(sledge, place);
        if (moment.Waiting is { } flyer)
            return Pose.Together(Put(sledge, place), Drawings.Flying(bench, $"hover-{moment.Left % 8}", isCold: true).At(flyer));
        Pose rider = Drawings.Sitting(bench, moment.Left % 16 < 8 ? "ride-1" : "ride-0", isCold: true);
        return moment.Leg < s_Way.Leap ? Put(Pose.Together(sledge, rider.At(s_Seat)), place) : Pose.Together(Put(sledge, place), rider.At(moment.At, 1, Tilt * moment.Slope));
    }

    static Pose Put(Pose pose, Vector3 place) => pose.At(place.AsVector2(), 1, place.Z);
}
