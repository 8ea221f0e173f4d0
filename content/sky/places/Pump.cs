using Content.Sky.Pictures;
using Packer;
using Quillory.Actions.Traps;
using Quillory.Actions.Traps.Concrete;
using Quillory.Actions.Traps.Conditions;
using Quillory.Environment.Weather;
using Quillory.Flows;

namespace Content.Sky.Places;

/// <summary>The pump that fetches a thunderstorm out of the ground, and the next time a rainbow. The flyer rides on its handle.</summary>
static class Pump
{
    const string Books = "pump";
    const int PicturesPerSecond = 30, Length = 112, Leaps = 104, Exit = 110, Stroke = 28, FliesAt = 90;
    const float Swing = 23, HandleLength = 1.58f;

    /// <summary>The joint of the handle, and the spout, in metres from the foot of the pump.</summary>
    static readonly Vector2 s_Joint = new(-0.06f, 2.06f), s_Spout = new(0.82f, 2);

    static readonly string[] s_Rests = ["Poster", "Idle1", "Idle2"];

    static readonly Vector2 s_Rider = new(0, 0.48f), s_Out = new(-0.8f, 3.55f);

    public static void AddAssets(Workbench bench)
    {
        // Whatever the weather is, the handle rests with its grip up.
        foreach (string rest in s_Rests)
            PictureBook.Add(bench, $"{Books}/{rest}", 1, () => [Draw(bench, -Swing, Pose.Empty)]);
        PictureBook.Add(bench, $"{Books}/Element1/Hit", PicturesPerSecond, () => Motion.Draw(Length, picture => DrawPumping(bench, picture)),
            (2, "pump-handle-1"), (14, "pump-water-1"), (30, "pump-handle-2"), (42, "pump-water-2"),
            (58, "pump-handle-3"), (70, "pump-water-3"), (86, "pump-handle-1"), (Leaps, "voice-piglet-delighted-3"));
    }

    public static void AddTo(Land land)
    {
        SceneObject stand = land.Stand("pump");
        land.Bench.PlaceScenery(land.Sheet["pump"].Only("back", static part => part is "shadow" or "base" or "spout"), stand);
        Site site = Site.Add<PumpController, FixedFlow, TrapLoader>(land, stand, Books, new(-2.2f, 0, 4, 4)).Hints("hint-leaves")
            .When<SnapToNextElementCondition>().When<ReleaseOnEveryElementCondition>().When<IdleWhenCurrentElementNotTriggeredCondition>();
        // Whoever touches a pump wants it to pump.
        site.Drawing = stand;
        foreach (string picture in s_Rests)
            site.Show(picture);
        site.Root.Find<PumpController>()!.m_TargetWeatherPattern = WeatherPatternType.RainyWithLightning;
        Vector2 seat = GripAt(-Swing) + s_Rider;
        site.AddPlace("Element1", new(seat.X - 0.6f, 1.1f, 1.2f, 1.65f), new(seat, s_Out) { Exit = Exit }, "Hit");
    }

    static Vector2 GripAt(float angle)
    {
        (float sin, float cos) = MathF.SinCos(angle * Angles.ToRadians);
        return s_Joint - HandleLength * new Vector2(cos, sin);
    }

    /// <param name="angle">The angle of the handle in degrees. Above 0, its grip is down.</param>
    static Pose Draw(Workbench bench, float angle, Pose cloud, Pose? flyer = null)
    {
        Pose handle = Pose.Of(Drawings.Find(bench, "pump-handle")).At(s_Joint, 1, angle);
        return Pose.Together(handle, Drawings.InPlace(bench, "pump-barrel"), cloud.At(s_Spout), flyer ?? Pose.Empty);
    }

    /// <summary>Draws the flyer pumping. Two pictures are one: nobody sees the difference, and they take half the room.</summary>
    static Pose DrawPumping(Workbench bench, int picture)
    {
        picture -= picture % 2;
        float angle = MathF.Round(-Swing * MathF.Cos(MathF.Tau * picture / Stroke), 1);
        int stage = Math.Min(picture / Stroke, 3);
        Pose cloud = Pose.Of(Drawings.Find(bench, $"rain-cloud-{stage}"));
        // Full, it flies away into the sky.
        float away = MathF.Max(0, (picture - FliesAt) / (Length - 2f - FliesAt));
        cloud = away < 1 ? cloud.At(new(0, 3.4f * away * away), 1 - 0.75f * away) : Pose.Empty;
        return Draw(bench, angle, cloud, picture switch
        {
            < Leaps => Drawings.Sitting(bench, angle > 0 ? "ride-1" : "ride-0").At(GripAt(angle)),
            < Exit => Drawings.Flying(bench, "delighted").At(Vector2.Lerp(GripAt(angle) + s_Rider, s_Out, (float)(picture - Leaps) / (Exit - Leaps))),
            _ => null,
        });
    }
}
