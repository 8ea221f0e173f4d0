using DezoCrew.Rigs.PostProcessors;
using Packer;
using Packer.Art;

namespace Content.Crew;

/// <summary>
/// Clothes, cut for each of the three bodies. A short sleeve or a skirt leaves places free, and an outfit says so. What is drawn for
/// the left side serves for the right one as well, unless it is folded over its neighbours: nobody can turn that round.
/// </summary>
sealed class Clothes(Workbench bench, PartShelf shelf)
{
    public static readonly string[] Names = ["dungarees", "jumper", "tunic", "raincoat", "hoodie", "skirt", "kurta", "cardigan"];

    const string Left = "-left", Right = "-right", Over = "-over";

    readonly ArtSheet m_Sheet = bench.Drawing("crew-parts");

    public void Add()
    {
        foreach (string outfit in Names)
        {
            foreach (string build in Bodies.Builds)
                AddAll(m_Sheet[$"outfit-{outfit}-{build}"].Parts);
        }
    }

    /// <summary>What the outfit puts into a slot; none for a place that it leaves free.</summary>
    public static string? PartIn(Workbench bench, string outfit, string build, string slot)
    {
        ArtSheet sheet = bench.Drawing("crew-parts");
        string name = $"outfit-{outfit}-{build}-{slot}";
        return sheet.Contains(name) ? IdentifierOf(sheet[name]) : null;
    }

    /// <summary>The same piece of clothes, cut for another body. What isn't clothes is the same for all.</summary>
    public static string CutFor(string build, string part) => part.Split('-') is ["outfit", string outfit, _, .. string[] rest] ? string.Join('-', ["outfit", outfit, build, .. rest]) : part;

    void AddAll(IEnumerable<ArtPart> parts)
    {
        foreach (ArtPart part in parts.Where(static part => !IsOver(part)))
        {
            if (FoldOf(part) is not null || !part.Name.EndsWith(Right, StringComparison.Ordinal))
                shelf.AddWorn(IdentifierOf(part), "cloth-sea", worn => Place(part, worn));
            AddAll(part.Parts);
        }
    }

    void Place(ArtPart drawing, SceneObject part)
    {
        SceneObject look = bench.PlaceMesh(drawing, part);
        look.Transform.LocalPosition = default;
        if (FoldOf(drawing) is { } fold)
        {
            // The fold lies over whatever hangs on this piece.
            int followers = drawing.All().Count(static inner => !IsOver(inner)) - 1;
            Nearer.Bring(bench, bench.PlaceMesh(fold, part), Nearer.Over(followers));
        }
        else if (drawing.Name.EndsWith(Left, StringComparison.Ordinal))
        {
            RightPartFlipper flipper = Author.Add<RightPartFlipper>(part);
            (flipper.RightSlots, flipper.Transforms) = (Slots.RightSide, [look.Transform]);
        }
    }

    static ArtPart? FoldOf(ArtPart part) => part.Parts.FirstOrDefault(IsOver);
    static bool IsOver(ArtPart part) => part.Name.EndsWith(Over, StringComparison.Ordinal);

    static string IdentifierOf(ArtPart part) => FoldOf(part) is null && part.Name.EndsWith(Left, StringComparison.Ordinal) ? part.Name[..^Left.Length]
        : FoldOf(part) is null && part.Name.EndsWith(Right, StringComparison.Ordinal) ? part.Name[..^Right.Length] : part.Name;
}
