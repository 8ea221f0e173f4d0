using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory.Actions.Portals;

namespace Content.Sky.Places;

/// <summary>Two snow houses with one hall between them. The light in the doorway runs inwards when the flyer goes, and outwards when it comes.</summary>
static class Igloos
{
    const string Books = "igloo";
    const int PicturesPerSecond = 15, Exit = 16, Sheets = 5;

    static readonly Vector2 s_In = new(0, 0.6f), s_Out = new(0, 1.7f);

    static readonly Rect s_Entry = new(-0.55f, 0, 1.1f, 1.2f);

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, $"{Books}/Poster", 1, () => [Draw(bench, -1)]);
        PictureBook.Add(bench, $"{Books}/Idle", 12, () => Motion.Draw(36, picture => Draw(bench, Sheets - 1 - picture / 3 % 12)));
        PictureBook.Add(bench, $"{Books}/Disappear/Element1/Hit", PicturesPerSecond, () => Motion.Draw(24, picture => DrawGoing(bench, picture)), (1, "portal-in-2"));
        PictureBook.Add(bench, $"{Books}/Appear/Element1/Hit", PicturesPerSecond, () => Motion.Draw(20, picture => DrawComing(bench, picture)), (3, "portal-out-2"), (Exit, "voice-piglet-dizzy-2"));
    }

    public static void AddTo(Land land)
    {
        PortalController first = AddHouse(land, "winter-portal-1"), second = AddHouse(land, "winter-portal-2");
        (first.OtherPortalController, second.OtherPortalController) = (second, first);
    }

    static PortalController AddHouse(Land land, string name)
    {
        SceneObject stand = land.Stand(name);
        ArtPart house = land.Sheet[name];
        land.Bench.PlaceScenery(house.Only("back", static part => part is "shadow" or "dome"), stand);
        PortalController portal = Site.AddPortal(land, stand, Books, new(-1.5f, 0, 3, 2.5f), "winter-hint-ring", s_Entry, new(s_In, s_Out) { Exit = Exit });
        land.Bench.PlaceScenery(house.Only("front", static part => part is not ("shadow" or "dome" or "doorway" or "sign")), stand);
        return portal;
    }

    /// <param name="lit">The sheet of paper around the doorway that shines, counted from the outer one, which is 0. All others lie in the shadow.</param>
    static Pose Draw(Workbench bench, int lit, Pose? flyer = null)
    {
        ArtPart doorway = Drawings.Find(bench, "winter-portal-1-doorway");
        Pose hall = Pose.Of(doorway);
        for (int sheet = 1; sheet <= Sheets; sheet++)
        {
            if (sheet != lit + 1)
                hall = hall.Exchange($"sheet-{sheet}", Pose.Of(doorway[$"winter-portal-1-sheet-{sheet}"]).Shaded(0.82f));
        }
        // The sign hangs over the doorway, and the flyer comes out before both.
        return Pose.Together(hall.At(doorway.Position), Drawings.InPlace(bench, "winter-portal-1-sign"), flyer ?? Pose.Empty);
    }

    static Pose DrawGoing(Workbench bench, int picture)
    {
        float part = MathF.Min(1, picture / 14f);
        return Draw(bench, picture / 2 % (Sheets + 1), part < 1 ? Drawings.Flying(bench, "spinning", isCold: true).At(s_In, 1 - part, 540 * part) : null);
    }

    static Pose DrawComing(Workbench bench, int picture)
    {
        float part = Math.Clamp((picture - 3f) / (Exit - 3), 0, 1);
        return Draw(bench, Sheets - picture / 2 % (Sheets + 1), part is > 0 and < 1
            ? Drawings.Flying(bench, "dizzy", isCold: true).At(Vector2.Lerp(s_In, s_Out, part), part, -360 * (1 - part)) : null);
    }
}
