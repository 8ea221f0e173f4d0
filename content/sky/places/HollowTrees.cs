using Content.Sky.Pictures;
using Packer;
using Packer.Art;
using Quillory.Actions.Portals;

namespace Content.Sky.Places;

/// <summary>Two hollow trees. What one swallows, the other spits out.</summary>
static class HollowTrees
{
    const string Books = "portal";
    const int PicturesPerSecond = 15, Exit = 16;

    /// <summary>The mouth of a tree, and where the flyer is let out, in metres from the foot of the trunk.</summary>
    static readonly Vector2 s_Mouth = new(0, 1.1f), s_Out = new(-1.65f, 2.5f);

    static readonly Rect s_Entry = new(-0.8f, 0.6f, 1.6f, 1.2f);

    public static void AddAssets(Workbench bench)
    {
        PictureBook.Add(bench, $"{Books}/Poster", 1, () => [Face(bench, "inviting")]);
        PictureBook.Add(bench, $"{Books}/Idle", 12, () => DrawInviting(bench));
        PictureBook.Add(bench, $"{Books}/Disappear/Element1/Hit", PicturesPerSecond, () => DrawSwallowing(bench), (1, "portal-in-1"), (14, "gulp-1"));
        PictureBook.Add(bench, $"{Books}/Appear/Element1/Hit", PicturesPerSecond, () => DrawSpitting(bench), (2, "trash-burp-1"), (8, "portal-out-1"), (Exit, "voice-piglet-dizzy-1"));
    }

    public static void AddTo(Land land)
    {
        PortalController first = AddTree(land, "portal-a"), second = AddTree(land, "portal-b");
        (first.OtherPortalController, second.OtherPortalController) = (second, first);
    }

    static PortalController AddTree(Land land, string name)
    {
        SceneObject stand = land.Stand(name);
        ArtPart tree = land.Sheet[name];
        bool IsBehind(string part) => part is "shadow" or "hair-back" or "body";
        land.Bench.PlaceScenery(tree.Only("back", IsBehind), stand);
        PortalController portal = Site.AddPortal(land, stand, Books, new(-1.5f, 0, 3, 3.5f), "hint-leaves", s_Entry, new(s_Mouth, s_Out) { Exit = Exit });
        land.Bench.PlaceScenery(tree.Only("front", part => !IsBehind(part) && part != "face"), stand);
        return portal;
    }

    static Pose Face(Workbench bench, string look) => Drawings.InPlace(bench, $"portal-{look}-face");

    static IEnumerable<Pose> DrawInviting(Workbench bench)
    {
        Pose face = Face(bench, "inviting");
        return Motion.Draw(24, picture => face.Stretch("tongue", 1, MathF.Round(1 + 0.08f * MathF.Sin(MathF.Tau * picture / 24), 2)));
    }

    static IEnumerable<Pose> DrawSwallowing(Workbench bench)
    {
        Pose wide = Face(bench, "inviting"), full = Face(bench, "swallowing"), flyer = Drawings.Flying(bench, "spinning");
        return Motion.Draw(24, picture => picture switch
        {
            // It is drawn in, spinning, and only its legs look out at last.
            < 7 => Pose.Together(wide, flyer.At(s_Mouth, 1 - picture * 0.09f, picture * 40)),
            < 14 => full.Shift("flyer", 0, picture % 2 * 0.04f),
            < 18 => full.Without("flyer").Stretch("cheek-left", 1.15f, 1.15f).Stretch("cheek-right", 1.15f, 1.15f),
            _ => Face(bench, "asleep"),
        });
    }

    static IEnumerable<Pose> DrawSpitting(Workbench bench)
    {
        Pose asleep = Face(bench, "asleep"), full = Face(bench, "swallowing").Without("flyer"), spits = Face(bench, "spitting"), flyer = Drawings.Flying(bench, "dizzy");
        return Motion.Draw(20, picture => picture switch
        {
            < 3 => asleep,
            < 8 => full.Stretch("cheek-left", 1 + picture % 2 * 0.2f, 1 + picture % 2 * 0.2f).Stretch("cheek-right", 1 + picture % 2 * 0.2f, 1 + picture % 2 * 0.2f),
            < Exit => Pose.Together(Blow(spits, picture - 8), flyer.At(Vector2.Lerp(s_Mouth, s_Out, (picture - 7f) / (Exit - 7)), 0.4f + 0.6f * (picture - 7) / (Exit - 7), (Exit - picture) * 40)),
            < 18 => Blow(spits, picture - 8),
            _ => asleep,
        });
    }

    /// <summary>Lets leaves fly out of the mouth with the flyer, fall and grow small, as they are in that picture of ten.</summary>
    static Pose Blow(Pose spits, int picture)
    {
        float way = picture / 9f, size = Math.Min(1, 2.6f * (1.1f - way));
        foreach ((int leaves, Vector2 side) in (ReadOnlySpan<(int, Vector2)>)[(1, new(-0.76f, 0.23f)), (2, new(0.7f, 0.38f)), (3, new(0.51f, -0.38f))])
        {
            Vector2 shift = side * (1.6f * way - 0.6f) - new Vector2(0, 0.5f * way * way);
            spits = spits.Shift($"leaves-{leaves}", shift.X, shift.Y).Turn($"leaves-{leaves}", -200 * way * Math.Sign(side.X)).Stretch($"leaves-{leaves}", size, size);
        }
        return spits;
    }
}
