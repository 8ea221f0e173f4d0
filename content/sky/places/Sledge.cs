using Content.Sky.Pictures;
using Packer;

namespace Content.Sky.Places;

/// <summary>The hill of ice, and the sledge that comes to whoever lands on it.</summary>
static class Sledge
{
    const float Tilt = 0.8f;

    static readonly Vector2 s_Seat = new(-0.08f, 0.3f), s_Top = new(-3.52f, 3.35f);

    static readonly Descent s_Way = new("sledge",
    [
        s_Top + s_Seat, new(-2.7f, 3.52f), new(-1.98f, 2.92f), new(-1.38f, 2.44f), new(-0.68f, 2.36f), new(0.02f, 2.26f), new(0.62f, 1.8f),
        new(1.22f, 1.36f), new(1.88f, 1.3f), new(2.54f, 1.18f), new(3.22f, 0.74f), new(4.02f, 0.42f), new(4.62f, 0.38f),
        // It stops, the flyer doesn't.
        new(4.75f, 0.55f), new(4.85f, 0.8f),
    ], Out: new(4.85f, 1.28f)) { Carrier = (s_Seat, Tilt) };

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, "sledge/Poster", 1, () => [Drawings.InPlace(bench, "winter-sledge")]);
        s_Way.AddAssets(bench, (left, at, leg, slope) => Draw(bench, left, at, leg, slope), "snow-slide-1", "snow-slide-2", "snow-slide-3");
    }

    public static void AddTo(Land land)
    {
        SceneObject stand = land.Stand("winter-slide");
        land.Bench.PlaceScenery(land.Sheet["winter-slide"].Only("hill", static part => part != "sledge"), stand);
        s_Way.AddTo(land, stand, new(-4.5f, 0, 10, 5));
    }

    static Pose Draw(Workbench bench, int left, Vector2 at, int leg, float slope)
    {
        Pose sledge = Pose.Of(Drawings.Find(bench, "winter-sledge")), rider = Drawings.Sitting(bench, left % 16 < 8 ? "ride-1" : "ride-0", isCold: true);
        return leg < s_Way.Leap ? Pose.Together(sledge, rider.At(s_Seat)).At(at - s_Seat, 1, Tilt * slope)
            : Pose.Together(sledge.At(s_Way.Points[s_Way.Leap] - s_Seat), rider.At(at, 1, Tilt * slope));
    }
}
