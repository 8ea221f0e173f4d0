using Content.Sky.Pictures;
using Packer;
using Quillory.Actions.Traps;
using Quillory.Actions.Traps.Concrete;
using Quillory.Actions.Traps.Conditions;
using Quillory.Environment.Weather;
using Quillory.Flows;

namespace Content.Sky.Places;

/// <summary>The pump that blows snow into the sky, and the next time blows it away.</summary>
static class WinterPump
{
    const string Books = "winter-pump";
    const int Length = 112, Leaps = 104, Exit = 110, Stroke = 28;
    const float Up = 16, Down = -24;

    /// <summary>The joint of the handle and the mouth of the horn, in metres from the foot of the pump, and the grip of the handle, from its joint.</summary>
    static readonly Vector2 s_Joint = new(0.22f, 1.28f), s_Grip = new(1.2f, 0.1f), s_Mouth = new(-0.62f, 2.04f);

    static readonly string[] s_Rests = ["Poster", "Idle1", "Idle2"];

    static readonly Vector2 s_Rider = new(0, 0.48f), s_Out = new(1.9f, 2.6f);

    public static void AddAssets(Workbench bench)
    {
        // Whatever the weather is, the handle rests with its grip up.
        foreach (string rest in s_Rests)
            PictureBook.Add(bench, $"{Books}/{rest}", 1, () => [Draw(bench, Up)]);
        PictureBook.Add(bench, $"{Books}/Element1/Hit", 30, () => Motion.Draw(Length, picture => DrawPumping(bench, picture)),
            (2, "pump-handle-1"), (14, "pump-snow-1"), (30, "pump-handle-2"), (42, "pump-snow-2"),
            (58, "pump-handle-3"), (70, "pump-snow-3"), (86, "pump-handle-1"), (Leaps, "voice-piglet-delighted-3"));
    }

    public static void AddTo(Land land)
    {
        SceneObject stand = land.Stand("winter-pump");
        land.Bench.PlaceScenery(land.Sheet["winter-pump"].Only("column", static part => part != "handle"), stand);
        Site site = Site.Add<PumpController, FixedFlow, TrapLoader>(land, stand, Books, new(-1.5f, 0, 4, 3.5f)).Hints("winter-hint-flake")
            .When<SnapToNextElementCondition>().When<ReleaseOnEveryElementCondition>().When<IdleWhenCurrentElementNotTriggeredCondition>();
        // Whoever touches a pump wants it to pump.
        site.Drawing = stand;
        foreach (string picture in s_Rests)
            site.Show(picture);
        site.Root.Find<PumpController>()!.m_TargetWeatherPattern = WeatherPatternType.Snowy;
        Vector2 seat = GripAt(Up) + s_Rider;
        site.AddPlace("Element1", new(seat.X - 0.6f, 0.5f, 1.2f, 1.45f), new(seat, s_Out) { Exit = Exit }, "Hit");
    }

    static Vector2 GripAt(float angle) => s_Joint + Vector2.Transform(s_Grip, Matrix3x2.CreateRotation(angle * Angles.ToRadians));

    static Pose Draw(Workbench bench, float angle, Pose? flyer = null) =>
        // The handle is drawn with its grip up.
        Pose.Together(Pose.Of(Drawings.Find(bench, "winter-pump-handle")).Turn("", angle - Up).At(s_Joint), flyer ?? Pose.Empty);

    static Pose DrawPumping(Workbench bench, int picture)
    {
        picture -= picture % 2;
        float angle = MathF.Round((Up + Down) / 2 + (Up - Down) / 2 * MathF.Cos(MathF.Tau * picture / Stroke), 1);
        Pose pumping = Draw(bench, angle, picture switch
        {
            < Leaps => Drawings.Sitting(bench, angle < -4 ? "ride-1" : "ride-0", isCold: true).Mirrored().At(GripAt(angle)),
            < Exit => Drawings.Flying(bench, "delighted", isCold: true).At(Vector2.Lerp(GripAt(angle) + s_Rider, s_Out, (float)(picture - Leaps) / (Exit - Leaps))),
            _ => null,
        });
        // Each time the handle comes down, the horn puffs.
        int puff = picture % Stroke / 5;
        return puff < 4 ? Pose.Together(Pose.Of(Drawings.Find(bench, $"winter-puff-{puff}")).At(s_Mouth + new Vector2(-0.12f, 0.2f) * puff), pumping) : pumping;
    }
}
