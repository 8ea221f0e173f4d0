using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory.Actions.Concrete;
using Quillory.Actions.Traps;
using Quillory.Actions.Traps.Conditions;
using Quillory.Flows;

namespace Content.Sky.Places;

/// <summary>The teapot where the flyer lives. It peeps out from under the lid, until a finger calls it.</summary>
static class House
{
    const string Books = "house";

    /// <summary>The pictures in which the flyer leaps, and is out of the pot. Only then, the lid closes.</summary>
    const int Leaps = 4, Exit = 12;

    /// <summary>The pot, where the flyer comes out above it, where it is before it goes in, and where the camera looks, in metres from the foot of the stump.</summary>
    static readonly Vector2 s_Pot = new(0, 0.44f), s_Above = new(0.15f, 3.7f), s_Before = new(0.9f, 3.35f), s_Eye = new(0.2f, 2.3f);

    /// <summary>Where the flyer is inside the pot, where nobody sees it, and where it peeps out, in metres from the pot.</summary>
    static readonly Vector2 s_Hidden = new(0, 1.3f), s_Peeping = new(-0.1f, 1.9f);

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, $"{Books}/Poster", 1, () => [Draw(Lid(bench, "house"))]);
        PictureBook.Add(bench, $"{Books}/Idle", 12, () => DrawIdle(bench), (46, "teapot-lid-1"));
        PictureBook.Add(bench, $"{Books}/Element1/Hit", 15, () => DrawEntering(bench), (1, "teapot-lid-2"), (7, "whoosh-in-1"), (17, "teapot-lid-3"));
        PictureBook.Add(bench, $"{Books}/Element1/Done", 12, () => DrawPeeping(bench), (4, "voice-piglet-giggle-3"));
        PictureBook.Add(bench, $"{Books}/Element2/Hit", 15, () => DrawLeaving(bench), (0, "teapot-lid-1"), (Leaps, "trap-free-1"), (Leaps + 2, "voice-piglet-hello-2"), (16, "teapot-lid-2"));

        Pose Draw(Pose lid, Pose? flyer = null) => DrawPot(bench, lid, flyer ?? Pose.Empty);
    }

    public static void AddTo(Land land)
    {
        SceneObject stand = land.Stand("house");
        ArtPart house = land.Sheet["house"], pot = house["house-pot"];
        land.Bench.PlaceScenery(house.Only("ground", static part => part != "pot"), stand);
        land.Bench.PlaceWhole(pot.Only("back", static part => part is "handle" or "spout" or "steam"), stand);
        // The child finds the flyer here when the game begins, so that its pictures can't come later.
        Site site = Site.Add<HouseController, FixedFlow, TrapLoader>(land, stand, Books, new(-1.5f, 0, 3, 4.5f)).Rests().Hints("hint-petals")
            .When<SnapToNextElementCondition>().When<ReleaseOnLastElementCondition>().When<IdleWhenLastElementNotTriggeredCondition>();
        // All of the pot, but not the air above the lid, where the flyer comes out.
        Rect entry = new(-1, 0.4f, 2, 2.6f);
        site.AddPlace("Element1", entry, new(s_Before, s_Above) { Eye = s_Eye }, isAlwaysThere: true, "Hit", "Done");
        site.AddPlace("Element2", entry, new(s_Above, s_Above) { Exit = Exit, Way = LeavingAt, Eye = s_Eye }, isAlwaysThere: true, "Hit");
        land.Bench.PlaceWhole(pot.Only("front", static part => part is "doorway" or "door" or "window"), stand);
    }

    static Pose Lid(Workbench bench, string look) => Drawings.InPlace(bench, $"{look}-lid");

    /// <summary>Draws the pot with the flyer in it, between the inside and what hides it.</summary>
    static Pose DrawPot(Workbench bench, Pose lid, Pose flyer) =>
        Pose.Together(Drawings.InPlace(bench, "house-inside"), flyer, Drawings.InPlace(bench, "house-belly"), lid).At(s_Pot);

    /// <summary>Draws the pot at rest. Its lid hops now and then: somebody inside is cooking.</summary>
    static IEnumerable<Pose> DrawIdle(Workbench bench)
    {
        Pose lid = Lid(bench, "house"), hop = lid.Shift("", 0, 0.09f), tilt = lid.Shift("", 0, 0.04f).Turn("", -2);
        Pose[] steps = [.. Enumerable.Repeat(lid, 44), tilt, hop, tilt, lid];
        return steps.Select(step => DrawPot(bench, step, Pose.Empty));
    }

    static IEnumerable<Pose> DrawEntering(Workbench bench)
    {
        Pose closed = Lid(bench, "house"), open = Lid(bench, "house-done"), flyer = Drawings.Flying(bench, "delighted");
        Pose[] lid = Motion.Through((0, closed), (4, open), (13, open), (17, closed), (19, closed.Shift("", 0, 0.1f).Turn("", 2)), (21, closed), (23, closed));
        Pose[] jump = Motion.Through((0, flyer.At(s_Before - s_Pot)), (5, flyer.At(new(0.3f, 3.2f), 1, 20)), (12, flyer.At(s_Hidden, 0.9f)), (23, flyer.At(s_Hidden, 0.9f)));
        return lid.Select((step, picture) => DrawPot(bench, step, picture > 12 ? Pose.Empty : jump[picture]));
    }

    static Pose Peeping(Workbench bench, float up = 0) => Drawings.InPlace(bench, "house-shaking-flyer").At(new(0, up));

    static IEnumerable<Pose> DrawPeeping(Workbench bench)
    {
        Pose[] lid = Motion.Through((0, Lid(bench, "house")), (5, Lid(bench, "house-shaking").Shift("", 0, 0.08f)), (7, Lid(bench, "house-shaking")), (11, Lid(bench, "house-shaking")));
        return lid.Select((step, picture) => DrawPot(bench, step, Peeping(bench, MathF.Min(0, (picture - 5) * 0.16f))));
    }

    static IEnumerable<Pose> DrawLeaving(Workbench bench)
    {
        Pose shaking = Lid(bench, "house-shaking"), opening = Lid(bench, "house-opening"), done = Lid(bench, "house-done"), closed = Lid(bench, "house");
        Pose[] lid = Motion.Through((0, shaking), (2, shaking.Shift("", 0, 0.07f).Turn("", 2)), (Leaps, shaking), (7, opening), (11, done), (14, done), (17, closed));
        Pose flyer = Drawings.Flying(bench, "delighted");
        return lid.Select((step, picture) => DrawPot(bench, step, picture < Leaps ? Peeping(bench) : picture < Exit ? flyer.At(LeavingAt(picture) - s_Pot) : Pose.Empty));
    }

    static Vector2 LeavingAt(int picture) => Vector2.Lerp(s_Pot + s_Peeping, s_Above, Smoothing.Step(Math.Clamp((picture - Leaps) / (float)(Exit - Leaps), 0, 1)));
}
