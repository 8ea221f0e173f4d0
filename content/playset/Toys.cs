using DezoCore.Depth;
using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Panning;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoTouch;
using DezoTouch.Depth;
using Packer;
using Packer.Art;

namespace Content.Playset;

/// <summary>The things of the drawing "toys", ready to be grabbed.</summary>
sealed class Toys(Workbench bench, PlaysetStage stage)
{
    /// <summary>Half of what a small finger hits, however small the toy.</summary>
    const float SmallestReach = 0.45f;

    /// <summary>Where each hangs when it is carried, above the ground on which it stands: by its handle, its stalk, its middle.</summary>
    static readonly Dictionary<string, Vector2> s_Hangs = new()
    {
        ["crate"] = new(0, 0.75f),
        ["bucket"] = new(0, 1.15f),
        ["lantern"] = new(0, 1.25f),
    };

    /// <summary>Stands the toy on a floor, at that x of the scene.</summary>
    public Piece Add(string name, Socket floor, float x)
    {
        ArtPart drawing = bench.Drawing("toys")[name];
        SceneObject toy = Author.Object(name, floor.SceneObject);
        SceneObject look = Author.Object($"{name}-look", toy);
        foreach (ArtPart part in drawing.Parts)
            bench.Place(part, look);

        Bounds shape = BoundsOf(drawing);
        Vector2 hang = s_Hangs.GetValueOrDefault(name, new(0, shape.Max.Y * 0.6f));
        toy.Transform.LocalPosition = new(x, hang.Y, 0);
        look.Transform.LocalPosition = new(-hang, 0);

        Author.Add<Moveable>(toy);
        Author.Add<Layer>(toy);
        Author.Add<Socketable>(toy);
        Author.Add<Alignable>(toy);
        Author.Add<Floorable>(toy);
        Author.Add<Grabbable>(toy);
        Author.Add<GrabbedPanTarget>(toy);
        Author.Add<TouchAreaGrabber>(toy);
        TouchArea area = Author.Add<TouchArea>(toy);
        (area.Camera, area.UseRendererBounds) = (stage.Camera, false);
        (area.Center, area.Extents) = (shape.Center.AsVector2() - hang, Vector2.Max(shape.Extents.AsVector2(), new(SmallestReach)));
        Author.Add<LayerRankedTouchPriority>(toy);
        SceneObject foot = Author.Object("foot", toy);
        foot.Transform.LocalPosition = new(-hang, 0);
        Author.Add<FootAnchor>(foot);
        Author.Add<StartInSocket>(toy);
        Piece piece = Author.Add<Piece>(toy);
        (piece.SKU, piece.Mass) = (name, 1);
        return piece;
    }

    /// <summary>Without the shadow.</summary>
    static Bounds BoundsOf(ArtPart drawing)
    {
        Vector3 min = new(float.PositiveInfinity), max = new(float.NegativeInfinity);
        foreach (ArtPart part in drawing.Parts)
        {
            if (part.Name.EndsWith("-shadow", StringComparison.Ordinal) || part.ToSingleMesh() is not { } mesh)
                continue;
            Bounds bounds = mesh.Bounds.Transformed(part.Matrix);
            (min, max) = (Vector3.Min(min, bounds.Min), Vector3.Max(max, bounds.Max));
        }
        return Bounds.FromMinMax(min, max);
    }
}
