using Content.Sky.Pictures;
using Packer;
using Quillory.Actions.Sensors;
using Quillory.Actions.Sensors.Conditions;
using Quillory.Flows;

namespace Content.Sky.Places;

/// <summary>Snowy owls that float, and turn a somersault when they are met.</summary>
static class Owls
{
    const int Count = 4, PicturesPerSecond = 12;

    public static void AddAssets(Workbench bench)
    {
        for (int i = 1; i <= Count; i++)
        {
            string name = $"winter-owl-{i}";
            PictureBook.Add(bench, $"{name}/Poster", 1, () => [Beat(bench, name, 0)]);
            PictureBook.Add(bench, $"{name}/Idle", PicturesPerSecond, () => Motion.Draw(36, picture => Beat(bench, name, MathF.Round(20 * MathF.Sin(MathF.Tau * picture / 36)))));
            PictureBook.Add(bench, $"{name}/Element1/Hit", PicturesPerSecond, () => Motion.Draw(24, picture => Roll(bench, name, picture)), (0, $"wing-flap-{i % 3 + 1}"), (6, "whoosh-out-2"));
        }
    }

    public static void AddTo(Land land)
    {
        for (int i = 1; i <= Count; i++)
        {
            string name = $"winter-owl-{i}";
            SceneObject stand = land.Stand(name);
            Site site = Site.Add<SensorController, FixedFlow, SensorLoader>(land, stand, name, new(-1, -1, 2, 2))
                .Rests().When<HitNextElementCondition>().When<IdleWhenAllElementsNotTriggeredCondition>();
            site.AddPlace("Element1", new(-0.6f, -0.5f, 1.2f, 1), null, "Hit");
            Faces.GreetBetweenPlays(site, "voice-bird-giggle");
        }
    }

    static Pose Beat(Workbench bench, string name, float degrees) => Pose.Of(Drawings.Find(bench, name)).Turn("wing-near", degrees).Turn("wing-far", -degrees);

    static Pose Roll(Workbench bench, string name, int picture)
    {
        float part = Smoothing.Step(MathF.Min(1, picture / 14f)), angle = MathF.Tau * part;
        Vector2 loop = 0.45f * new Vector2(MathF.Sin(angle), 1 - MathF.Cos(angle));
        return Beat(bench, name, picture % 4 < 2 ? 24 : -24).At(loop, 1, 360 * part);
    }
}
