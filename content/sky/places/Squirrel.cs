using Content.Sky.Pictures;
using Packer;
using Quillory.Actions.Sensors;
using Quillory.Actions.Sensors.Concrete;
using Quillory.Actions.Sensors.Conditions;
using Quillory.Flows;

namespace Content.Sky.Places;

/// <summary>A squirrel with a strawberry. It saves it from the flyer, and is back as soon as nobody looks.</summary>
static class Squirrel
{
    const string Books = "squirrel";
    const int PicturesPerSecond = 12;

    /// <summary>How far the squirrel sits behind and above the place where it is drawn, in metres: behind the trunk, and behind the grass, into which it leaps at last.</summary>
    public const float Behind = 0.15f, Up = 0.4f;

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, $"{Books}/Poster", 1, () => [Sitting(bench, 0)]);
        PictureBook.Add(bench, $"{Books}/Idle", PicturesPerSecond, () => Motion.Draw(24, picture => Sitting(bench, MathF.Round(5 * MathF.Sin(MathF.Tau * picture / 24), 1))));
        PictureBook.Add(bench, $"{Books}/Element1/Hit", PicturesPerSecond, () => Motion.Draw(24, picture => DrawRun(bench, picture)), (0, "squirrel-1"), (8, "squirrel-2"), (18, "leaf-rustle-1"));
        PictureBook.Add(bench, $"{Books}/Element1/Done", 1, static () => [Pose.Empty]);
    }

    public static void AddTo(Land land)
    {
        SceneObject stand = land.Stand("squirrel");
        Site site = Site.Add<SquirrelBehindTreeSensorController, FixedFlow, SensorLoader>(land, stand, Books, new(-1, 0, 2, 1.5f)).Rests()
            .When<HitNextElementCondition>().When<IdleWhenCurrentElementNotVisibleCondition>();
        site.Root.Transform.LocalPosition = new(0, Up, Behind);
        site.AddPlace("Element1", new(-0.9f, -0.2f, 1.8f, 1.7f), null, "Hit", "Done");
    }

    /// <summary>Draws the squirrel sitting, with its tail turned by so many degrees. It looks at whoever comes from the left; its component turns it round for all others.</summary>
    static Pose Sitting(Workbench bench, float tail) => Pose.Of(Drawings.Find(bench, "squirrel")).Without("shadow").Turn("tail", tail).Mirrored();

    static Pose DrawRun(Workbench bench, int picture)
    {
        const int Takes = 4, Leaps = 20;
        if (picture < Takes)
            return Pose.Of(Drawings.Find(bench, "squirrel-take")).Without("shadow").Mirrored();
        if (picture >= Leaps + 3)
            return Pose.Empty;
        float way = (picture - Takes) * 0.17f, down = Math.Max(0, picture - Leaps + 2) * 0.45f;
        return Pose.Of(Drawings.Find(bench, $"squirrel-run-{(picture - Takes) % 6}")).At(new(way, -down), 1, down * -30);
    }
}
