using DezoCrew.Identifiers;
using Packer;

namespace Content.Crew;

/// <summary>
/// The places where a character wears something, as definitions name them. A body has all of them but the seat, which belongs to
/// wheelchairs.
/// </summary>
static class Slots
{
    public const string Head = "head", HairBack = "hair-back", HairTop = "hair-top", HairLow = "hair-low", HairFront = "hair-front";
    public const string CoverBack = "cover-back", CoverFront = "cover-front", SkinFeature = "skin-feature", Glasses = "glasses", Hat = "hat";
    public const string Torso = "torso", Seat = "seat";

    /// <summary>The slots in which hair can be.</summary>
    public static readonly string[] Hair = [HairBack, HairTop, HairLow, HairFront];

    /// <summary>
    /// The slots in which clothes can be, each with the joint that moves it: an outfit names every one of them, and leaves empty what it
    /// doesn't cover.
    /// </summary>
    public static readonly (string Slot, string Joint)[] Clothes =
    [
        ("leg-left", "leg-left"), ("shin-left", "shin-left"), ("leg-right", "leg-right"), ("shin-right", "shin-right"), (Torso, "torso"),
        ("sleeve-left", "arm-left"), ("elbow-left", "elbow-left"), ("cuff-left", "forearm-left"),
        ("sleeve-right", "arm-right"), ("elbow-right", "elbow-right"), ("cuff-right", "forearm-right"),
    ];

    public static readonly string[] OnHead = [Head, .. Hair, CoverBack, CoverFront, SkinFeature, Glasses, Hat];

    const string Folder = "content/crew/slots", RightPath = $"{Folder}/right.asset";

    /// <summary>The slots of the right side, where what is drawn for the left is mirrored.</summary>
    public static SlotListInfo RightSide => Author.Asset<SlotListInfo>(RightPath);

    public static SlotIdentifierInfo Of(string slot) => Author.Asset<SlotIdentifierInfo>(PathOf(slot));

    public static void AddTo(Workbench bench)
    {
        foreach (string slot in (string[])[.. OnHead, .. Clothes.Select(static place => place.Slot), Seat])
            bench.Data(PathOf(slot), () => Name(slot));
        bench.Data(RightPath, static () =>
        {
            SlotListInfo right = Author.Data<SlotListInfo>("right");
            right.Slots = [.. Clothes.Where(static place => place.Slot.EndsWith("-right", StringComparison.Ordinal)).Select(static place => Of(place.Slot))];
            return right;
        });
    }

    static SlotIdentifierInfo Name(string slot)
    {
        SlotIdentifierInfo info = Author.Data<SlotIdentifierInfo>(slot);
        info.Identifier = slot;
        return info;
    }

    static string PathOf(string slot) => $"{Folder}/{slot}.asset";
}
