using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory.Actions.Concrete;
using Quillory.Actions.Traps;
using Quillory.Actions.Traps.Conditions;
using Quillory.Flows;

namespace Content.Sky.Places;

/// <summary>The flyer's house in winter. It looks out of the door until a finger calls it.</summary>
static class WinterHouse
{
    const string Books = "winter-house";
    const int Enters = 7, Leaves = 7, Exit = 14;

    /// <summary>The part of the door's width that is seen when it is open, and when it is ajar.</summary>
    const float Open = 0.24f, Ajar = 0.5f;

    /// <summary>Where the flyer is before the door, inside the house, and when it is let out, in metres from the threshold.</summary>
    static readonly Vector2 s_Before = new(0.1f, 0.85f), s_Inside = new(0.04f, 0.5f), s_Out = new(1, 1.3f);

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, $"{Books}/Poster", 1, () => [Draw(bench, 1)]);
        PictureBook.Add(bench, $"{Books}/Element1/Hit", 15, () => DrawEntering(bench), (0, "door-open-1"), (8, "voice-piglet-giggle-1"), (18, "door-close-1"));
        PictureBook.Add(bench, $"{Books}/Element1/Done", 12, () => DrawPeeping(bench), (1, "door-open-2"));
        PictureBook.Add(bench, $"{Books}/Element2/Hit", 15, () => DrawLeaving(bench), (0, "door-open-3"), (8, "voice-piglet-hello-2"), (27, "door-close-2"));
    }

    public static void AddTo(Land land)
    {
        SceneObject stand = land.Stand("winter-house");
        ArtPart house = land.Sheet["winter-house"];
        land.Bench.PlaceScenery(house.Only("walls", static part => part != "doorway"), stand);
        Vector2 door = Threshold(house);
        Site site = Site.Add<HouseController, FixedFlow, TrapLoader>(land, stand, Books, new(-1.5f, 0, 3, 3)).Rests(hasIdle: false).Hints("winter-hint-star")
            .When<SnapToNextElementCondition>().When<ReleaseOnLastElementCondition>().When<IdleWhenLastElementNotTriggeredCondition>();
        Rect entry = new(door.X - 0.5f, 0.2f, 1, 1);
        Vector2 eye = new(0.2f, 1.4f);
        site.AddPlace("Element1", entry, new(door + s_Before, door + s_Out) { Eye = eye }, isAlwaysThere: true, "Hit", "Done");
        site.AddPlace("Element2", entry, new(door + s_Before, door + s_Out)
        {
            Exit = Exit,
            Way = picture => door + Vector2.Lerp(s_Inside, s_Out, PartOfLeaving(picture)),
            Eye = eye,
        }, isAlwaysThere: true, "Hit");
    }

    static Vector2 Threshold(ArtPart house) => house["winter-house-doorway"].Position * house.Scale;

    /// <param name="width">The part of the door's width that is seen: 1 is shut.</param>
    /// <param name="flyer">The flyer in the size of the game, placed from the threshold.</param>
    static Pose Draw(Workbench bench, float width, Pose? flyer = null, bool isOutside = false)
    {
        ArtPart house = Drawings.Find(bench, "winter-house"), doorway = house["winter-house-doorway"], door = doorway["winter-house-door"];
        Pose hole = Pose.Of(doorway).Without("door").At(default, house.Scale.X), leaf = Pose.Of(door).Stretch("", MathF.Round(width, 2), 1).At(door.Position).At(default, house.Scale.X);
        return (isOutside ? Pose.Together(hole, leaf, flyer!) : Pose.Together(hole, flyer ?? Pose.Empty, leaf)).At(Threshold(house));
    }

    /// <summary>The flyer inside the house. Its wings are folded: the door is narrow.</summary>
    static Pose Inside(Workbench bench, string view) => Drawings.Flying(bench, view, isCold: true).Without("wing-left", "wing-right").At(s_Inside, 0.85f);

    /// <summary>The flyer on its way between the door and a place before it, from 0 to 1. Its wings unfold on the way out.</summary>
    static Pose Outside(Workbench bench, Vector2 place, float part)
    {
        float wings = 0.1f + 0.9f * part;
        return Drawings.Flying(bench, "delighted", isCold: true).Stretch("wing-left", wings, wings).Stretch("wing-right", wings, wings)
            .At(Vector2.Lerp(s_Inside, place, part), 0.85f + 0.15f * part);
    }

    static float Ease(int picture, int from, int to, float first, float last) => float.Lerp(first, last, Smoothing.Step(Math.Clamp((float)(picture - from) / (to - from), 0, 1)));

    static IEnumerable<Pose> DrawEntering(Workbench bench) => Motion.Draw(24, picture =>
    {
        float door = picture < 16 ? Ease(picture, 0, 5, 1, Open) : Ease(picture, 16, 21, Open, 1);
        return picture < Enters ? Draw(bench, door, Outside(bench, s_Before, Ease(picture, 1, Enters, 1, 0)), isOutside: true)
            : Draw(bench, door, picture < 20 ? Inside(bench, "delighted").At(new(0, picture % 4 < 2 ? 0.04f : 0)) : null);
    });

    static IEnumerable<Pose> DrawPeeping(Workbench bench) => Motion.Draw(12, picture => Draw(bench, Ease(picture, 0, 8, 1, Ajar), Inside(bench, "surprised")));

    static IEnumerable<Pose> DrawLeaving(Workbench bench) => Motion.Draw(30, picture =>
    {
        float door = picture < 23 ? Ease(picture, 0, 5, Ajar, Open) : Ease(picture, 23, 28, Open, 1);
        if (picture < Leaves)
            return Draw(bench, door, Inside(bench, "delighted").At(new(0, picture % 4 < 2 ? 0.04f : 0)));
        float way = PartOfLeaving(picture);
        return picture < Exit ? Draw(bench, door, Outside(bench, s_Out, way), isOutside: true) : Draw(bench, door);
    });

    static float PartOfLeaving(int picture) => Smoothing.Step(Math.Clamp((picture - Leaves) / (float)(Exit - Leaves), 0, 1));
}
