using Content.Sky.Pictures;
using Packer;
using Quillory.Actions.Sensors;
using Quillory.Actions.Sensors.Conditions;
using Quillory.Flows;

namespace Content.Sky.Places;

/// <summary>Snowmen who get a fright, and then wave.</summary>
static class Snowmen
{
    const int Count = 3, PicturesPerSecond = 12;

    public static void AddAssets(Workbench bench)
    {
        for (int i = 1; i <= Count; i++)
        {
            string name = $"winter-snowman-{i}";
            PictureBook.Add(bench, $"{name}/Poster", 1, () => [Pose.Of(Drawings.Find(bench, name))]);
            PictureBook.Add(bench, $"{name}/Element1/Hit", PicturesPerSecond,
                () => Motion.Draw(24, picture => Draw(Pose.Of(Drawings.Find(bench, name)), picture)), (0, $"spring-boing-{i}"), (8, $"snow-slide-{i}"));
        }
    }

    public static void AddTo(Land land)
    {
        for (int i = 1; i <= Count; i++)
        {
            string name = $"winter-snowman-{i}";
            Site site = Site.Add<SensorController, FixedFlow, SensorLoader>(land, land.Stand(name), name, new(-1, 0, 2, 2)).Rests(hasIdle: false)
                .When<HitNextElementCondition>().When<IdleWhenAllElementsNotTriggeredCondition>();
            // No higher than he is, and without his thin arms: a finger beside him means the flyer.
            site.AddPlace("Element1", new(-0.5f, 0, 1, Drawings.Find(land.Bench, name).ToSingleMesh()!.Bounds.Max.Y), null, "Hit");
            Faces.GreetBetweenPlays(site, "voice-deep-giggle");
        }
    }

    static Pose Draw(Pose snowman, int picture)
    {
        float hop = picture < 6 ? MathF.Sin(MathF.PI * picture / 6) : 0, wave = picture is >= 6 and < 22 ? MathF.Sin(MathF.Tau * (picture - 6) / 8) : 0;
        return snowman.Shift("head", 0, MathF.Round(0.14f * hop, 2)).Turn("head", MathF.Round(8 * wave))
            .Turn("arm-left", MathF.Round(-20 * hop)).Turn("arm-right", MathF.Round(20 * hop + 45 * MathF.Abs(wave)));
    }
}
