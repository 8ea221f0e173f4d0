using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory.Actions.Traps;
using Quillory.Actions.Traps.Conditions;
using Quillory.Flows;
using Quillory.Players;

namespace Content.Sky.Places;

/// <summary>The swing on the oak. It swings higher and higher, and then throws the flyer off.</summary>
static class Swing
{
    const string Books = "swing";
    const int PicturesPerSecond = 15, Period = 28, ThrownAt = 63, Exit = 72, Length = 78, Rope = 3;
    const float Highest = 24;

    /// <summary>Where the swing hangs from its branch, in metres from the foot of the oak.</summary>
    static readonly Vector2 s_Branch = new(2.62f, 4.52f);

    /// <summary>The way from the seat to the middle of the flyer on it, in metres.</summary>
    static readonly Vector2 s_Rider = new(0, 0.48f);

    /// <summary>Where the flyer comes down beside the swing.</summary>
    static Vector2 Thrown => SeatAt(Highest) + new Vector2(0.1f, 0.65f);

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, $"{Books}/Poster", 1, () => [Draw(bench, 0)]);
        PictureBook.Add(bench, $"{Books}/Idle", PicturesPerSecond, () => Motion.Draw(36, picture => Draw(bench, 3 * Wave(picture, 36))));
        PictureBook.Add(bench, $"{Books}/Element1/Hit", PicturesPerSecond, () => Motion.Draw(Length, picture => DrawRide(bench, picture)),
            (0, "voice-piglet-hello-1"), (14, "spring-boing-1"), (42, "voice-piglet-giggle-1"), (ThrownAt, "whoosh-out-1"), (ThrownAt + 1, "voice-piglet-delighted-1"));
        PictureBook.Add(bench, $"{Books}/Element1/Done", 1, () => [Draw(bench, 0)]);
    }

    public static void AddTo(Land land)
    {
        SceneObject stand = land.Stand("oak");
        ArtPart oak = Drawings.Find(land.Bench, "oak");
        // The squirrel sits behind the trunk, but on its shadow.
        SceneObject ground = Author.Object("Ground", stand);
        ground.Transform.LocalPosition = new(0, 0, Squirrel.Behind + 0.05f);
        land.Bench.PlaceScenery(oak.Only("ground", static part => part == "shadow"), ground);
        land.Bench.Place(oak.Only("tree", static part => part is not ("shadow" or "swing")), stand).Transform.LocalPosition = default;
        Eyes.Open(land, stand);
        Faces.Greet(stand);
        Site site = Site.Add<TrapController, FixedFlow, TrapLoader>(land, stand, Books, new(0.5f, 0, 6, 4)).Rests().Hints("hint-leaves")
            .When<SnapToNextElementCondition>().When<ReleaseOnEveryElementCondition>().When<IdleWhenCurrentElementNotTriggeredCondition>();
        site.Drawing = site.Places;
        Vector2 seat = SeatAt(0);
        SceneObject place = site.AddPlace("Element1", new(seat.X - 0.5f, seat.Y - 0.2f, 1, 1.1f),
            new(seat + s_Rider, Thrown) { Exit = Exit, EarlyExit = 4, Way = FlyerAt, Leave = PlayerBlockingDirection.Right }, "Hit", "Done");
        WayBack back = Author.Add<WayBack>(place);
        (back.Way, back.PicturesPerSecond) = ([.. Enumerable.Range(0, Length).Select(static picture => new Vector3(s_Branch, AngleAt(picture)))], PicturesPerSecond);
    }

    static Vector2 SeatAt(float angle)
    {
        (float sin, float cos) = MathF.SinCos(angle * Angles.ToRadians);
        return s_Branch + Rope * new Vector2(sin, -cos);
    }

    static float Wave(int picture, int period) => MathF.Sin(MathF.Tau * picture / period);

    /// <summary>The angle of the swing in a picture, in degrees. It begins softly, and ends where it turns back: from there, it comes to rest the same way.</summary>
    static float AngleAt(int picture) => Wave(picture, Period) * Highest * MathF.Sqrt(MathF.Min(1, (float)picture / ThrownAt));

    static Pose Draw(Workbench bench, float angle, Pose? rider = null)
    {
        Pose swing = Pose.Of(Drawings.Find(bench, "swing")).Turn("", MathF.Round(angle, 1));
        return (rider is null ? swing : swing.PutOn("seat", rider)).At(s_Branch);
    }

    static Pose DrawRide(Workbench bench, int picture)
    {
        float angle = MathF.Round(AngleAt(picture), 1);
        if (picture < ThrownAt)
            return Draw(bench, angle, Drawings.Sitting(bench, "ride-2").Turn("leg-left", angle).Turn("leg-right", angle));
        return picture < Exit ? Pose.Together(Draw(bench, angle), Drawings.Flying(bench, "delighted").At(FlyerAt(picture), 1, Highest - (360 + Highest) * PartOfThrow(picture))) : Draw(bench, angle);
    }

    static float PartOfThrow(int picture) => MathF.Max(0, (float)(picture - ThrownAt) / (Exit - ThrownAt));

    /// <summary>Where the flyer is in a picture: on the seat, and at last up, once head over heels, and down beside the swing.</summary>
    static Vector2 FlyerAt(int picture)
    {
        const float Height = 1.1f;
        float angle = AngleAt(Math.Min(picture, ThrownAt)), part = PartOfThrow(picture);
        Vector2 seated = SeatAt(angle) + Vector2.Transform(s_Rider, Matrix3x2.CreateRotation(angle * Angles.ToRadians));
        return Vector2.Lerp(seated, Thrown, part) + new Vector2(0, 4 * Height * part * (1 - part));
    }
}
