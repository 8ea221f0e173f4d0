using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory.Actions.Traps;
using Quillory.Actions.Traps.Concrete;
using Quillory.Actions.Traps.Conditions;
using Quillory.Flows;
using Quillory.Players;

namespace Content.Sky.Places;

/// <summary>A mound in which somebody shy lives. Flyer and animal startle each other, and the animal covers its eyes until the flyer is far away.</summary>
static class Burrow
{
    const string Books = "burrow";
    const int PicturesPerSecond = 15, Length = 45, Startled = 14, Exit = 36;

    static readonly Vector2 s_Before = new(-1.25f, 1.25f), s_Away = new(-2.1f, 2.1f);

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, $"{Books}/Poster", 1, () => [Draw(bench, Shy(bench))]);
        PictureBook.Add(bench, $"{Books}/Idle", 12, () => DrawLooking(bench));
        PictureBook.Add(bench, $"{Books}/Element1/Hit", PicturesPerSecond, () => DrawMeeting(bench),
            (2, "voice-piglet-hello-3"), (Startled, "voice-piglet-surprise-1"), (Startled + 2, "leaf-rustle-2"));
        PictureBook.Add(bench, $"{Books}/Element1/Done", 12, () => DrawHiding(bench));
    }

    public static void AddTo(Land land)
    {
        SceneObject stand = land.Stand("burrow");
        ArtPart burrow = land.Sheet["burrow"];
        land.Bench.PlaceScenery(burrow.Only("back", static part => part is "shadow" or "mound" or "hole"), stand);
        Site site = Site.Add<ScaredController, FixedFlow, TrapLoader>(land, stand, Books, new(-2.5f, 0, 5, 3)).Rests().Hints("hint-light")
            .When<SnapToNextElementCondition>().When<ReleaseOnEveryElementCondition>();
        Author.Object("Underlay", site.Root).Transform.LocalPosition = new(0, 0.8f, 0);
        site.AddPlace("Element1", new(-1.1f, 0.3f, 2.2f, 1.2f), new(s_Before, s_Away) { Exit = Exit, EarlyExit = Startled, Way = FlyerAt, Enter = PlayerBlockingDirection.Right }, "Hit", "Done");
        land.Bench.PlaceScenery(burrow.Only("front", static part => part.StartsWith("flower", StringComparison.Ordinal) || part.StartsWith("tuft", StringComparison.Ordinal)), stand);
    }

    /// <summary>The animal with its eyes open. Their lids are drawn as good as gone, and would leave a line.</summary>
    static Pose Shy(Workbench bench) => Open(Open(Drawings.InPlace(bench, "burrow-shy-one"), "left"), "right");
    static Pose Hiding(Workbench bench) => Drawings.InPlace(bench, "burrow-hiding-shy-one");

    static Pose Draw(Workbench bench, Pose shyOne, Pose? flyer = null) => Pose.Together(shyOne, Drawings.InPlace(bench, "burrow-sill"), flyer ?? Pose.Empty);

    /// <summary>Draws the animal looking out of its burrow. From time to time it blinks.</summary>
    static IEnumerable<Pose> DrawLooking(Workbench bench)
    {
        Pose awake = Draw(bench, Shy(bench)), blinks = Draw(bench, Blinking(bench));
        return [.. Enumerable.Repeat(awake, 34), blinks, blinks];
    }

    static Pose Open(Pose shyOne, string eye) => shyOne.Without($"eyes-{eye}-lid-top", $"eyes-{eye}-lid-bottom");

    static Pose Blinking(Workbench bench)
    {
        Pose shyOne = Drawings.InPlace(bench, "burrow-shy-one");
        foreach (string eye in (string[])["left", "right"])
            shyOne = shyOne.Stretch($"eyes-{eye}-lid-top", 1, 100).Stretch($"eyes-{eye}-lid-bottom", 1, 100);
        return shyOne;
    }

    static IEnumerable<Pose> DrawMeeting(Workbench bench)
    {
        Pose curious = Drawings.Flying(bench, "idle-0"), beat = Drawings.Flying(bench, "idle-4"), startled = Drawings.Flying(bench, "frightened"), awake = Shy(bench), hiding = Hiding(bench);
        Pose[] shyOne = Motion.Through((0, awake), (8, awake), (12, hiding), (Length - 1, hiding));
        return shyOne.Select((shy, picture) => Draw(bench, picture is 6 or 7 ? Blinking(bench) : shy, Flyer(picture)));

        Pose Flyer(int picture)
        {
            if (picture < Startled)
                return (picture / 2 % 2 == 0 ? curious : beat).At(s_Before);
            if (picture >= Exit)
                return Pose.Empty;
            float part = PartOfFright(picture), tremble = picture % 2 == 0 ? 2 : -2;
            return startled.At(FlyerAt(picture), 1, part < 1 ? 360 * part : tremble);
        }
    }

    /// <summary>How much of its way back the startled flyer has tumbled in a picture, from 0 to 1.</summary>
    static float PartOfFright(int picture) => Smoothing.Step(Math.Clamp((picture - Startled) / 8f, 0, 1));

    static Vector2 FlyerAt(int picture) => Vector2.Lerp(s_Before, s_Away, PartOfFright(picture));

    /// <summary>Draws the animal with its paws before its eyes. One of them sinks a little: is the flyer gone?</summary>
    static IEnumerable<Pose> DrawHiding(Workbench bench)
    {
        Pose hiding = Hiding(bench), peeps = Open(hiding, "left").Shift("paw-left", -0.05f, -0.22f);
        return Motion.Through((0, hiding), (14, hiding), (18, peeps), (24, peeps), (27, hiding), (29, hiding)).Select(shy => Draw(bench, shy));
    }
}
