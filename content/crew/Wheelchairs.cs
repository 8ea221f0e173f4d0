/*
 * Builds the wheelchair parts from the "crew-parts" drawing and puts them on the part shelf. Add
 * registers a coloured part for each name, and Build then fills it: drawn pieces get their
 * behaviour by their names, and a seat slot is added for the sitter's body. How a drawing names
 * its pieces therefore decides what sways, rolls or serves as footrest.
 */
using Content.Playset;
using DezoCrew.Rigs;
using DezoCrew.Rigs.PostProcessors;
using DezoPlayset.Core;
using DezoPlayset.Rigs;
using Packer;
using Packer.Art;

namespace Content.Crew;

/// <summary>A wheelchair holds a whole body in its seat. All of it is behind whoever sits there.</summary>
sealed class Wheelchairs(Workbench bench, PartShelf shelf)
{
    public static readonly string[] Names = ["sun", "star", "motor"];

    /// <summary>How high the hips are of whoever sits in a wheelchair.</summary>
    public const float SeatHeight = 0.96f;

    public void Add()
    {
        foreach (string name in Names)
            shelf.AddColored($"wheelchair-{name}", "cloth-sea", part => Build(part, bench.Drawing("crew-parts")[$"wheelchair-{name}"]));
    }

    void Build(SceneObject chair, ArtPart drawing)
    {
        // AddColored, unlike AddTied, gives a part no Moveable, so the chair brings its own.
        Author.Add<Moveable>(chair);
        Author.Add<RigDriver>(chair);
        Author.Add<FootAnchor>(chair);
        SceneObject look = bench.PlaceMesh(drawing, chair);
        // Drops the place that the chair has on its drawing sheet, so that it lies at the part's
        // origin.
        look.Transform.LocalPosition = default;
        SceneObject? board = null;
        foreach (ArtPart part in drawing.Parts)
        {
            SceneObject placed = bench.Place(part, look);
            if (part.Name.EndsWith("-footrest", StringComparison.Ordinal))
                board = placed;
            else if (part.Name.EndsWith("-flag", StringComparison.Ordinal))
                Springs.Sway(placed, new(0, 1), 2.4f, 6, 0.5f);
            // Drawn narrow, a wheel turns inside its group.
            else if (placed.Transform.Children.FirstOrDefault(static inner => inner.Name.Contains("-tyre-")) is { } tyre)
                AddRolling(tyre.SceneObject);
        }
        SceneObject seat = PlaysetStage.AddLayer(Slots.Seat, chair, new(0, SeatHeight));
        CrewSlot slot = Author.Add<CrewSlot>(seat);
        (slot.SlotIdentifierInfo, slot.AlignableAnchor) = (Slots.Of(Slots.Seat), Author.Add<ButtAnchor>(seat));
        // Without a piece named "-footrest" the board stays null, and the footrest is added all
        // the same.
        Footrest rest = Author.Add<Footrest>(Author.Object("footrest", chair));
        (rest.Seat, rest.Board) = (slot, board?.Transform);
    }

    static void AddRolling(SceneObject tyre)
    {
        // The end point is the top edge of the tyre's mesh: with a highest point of 0.4 it is (0,
        // 0.4). The tyre needs a mesh of its own, or this fails.
        Author.Add<Rotatable>(tyre).LocalEndPoint = new(0, tyre.Find<MeshFilter>()!.SharedMesh!.Bounds.Max.Y);
        Author.Add<Rolling>(tyre);
    }
}
