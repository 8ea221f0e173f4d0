/*
 * Builds the triangles of a capsule's fill and of its outline. Both split the rectangle through
 * CapsuleParts into two half circles and a straight middle, so the band follows the edge of the
 * fill. The second half circle begins 180 degrees after the first, where that one ends.
 */
using Stagehand.UI;

namespace DezoUI;

/// <summary>A bar with round ends, along the longer side of its rectangle.</summary>
public sealed partial class CapsuleGraphic : ShapeGraphic
{
    private protected override void AddShape(List<GraphicVertex> verts, in Rect rect)
    {
        CapsuleParts parts = new(rect);
        GraphicUtil.AddEllipseFill(verts, parts.First, Color, Type, parts.Offset, 180);
        GraphicUtil.AddRectFill(verts, parts.Middle, Color, Type);
        GraphicUtil.AddEllipseFill(verts, parts.Last, Color, Type, parts.Offset + 180, 180);
    }
}

public sealed partial class CapsuleOutline : ShapeOutline
{
    /// <summary>
    /// Looks for a capsule only, so AddOutline needs no check of the graphic's type.
    /// </summary>
    private protected override Graphic? FindGraphic() => Find<CapsuleGraphic>();

    private protected override void AddOutline(List<GraphicVertex> verts, Graphic graphic, in Rect rect)
    {
        CapsuleParts parts = new(rect);
        // The pieces run counter-clockwise: top, left end, bottom and right end when lying, or
        // upper end, left, lower end and right when upright. The sides where a half circle joins
        // the middle get no band.
        if (!parts.IsUpright)
            GraphicUtil.AddRectOutline(verts, parts.Middle, Color, Size, Type, EdgeType.Top);
        GraphicUtil.AddEllipseOutline(verts, parts.First, Color, Size, Type, parts.Offset, 180);
        GraphicUtil.AddRectOutline(verts, parts.Middle, Color, Size, Type, parts.IsUpright ? EdgeType.Left : EdgeType.Bottom);
        GraphicUtil.AddEllipseOutline(verts, parts.Last, Color, Size, Type, parts.Offset + 180, 180);
        if (parts.IsUpright)
            GraphicUtil.AddRectOutline(verts, parts.Middle, Color, Size, Type, EdgeType.Right);
    }
}

/// <summary>Two half circles, the first of them above or to the left, and what lies between them.</summary>
readonly struct CapsuleParts
{
    public CapsuleParts(in Rect rect)
    {
        IsUpright = rect.Height > rect.Width;
        float size = MathF.Min(rect.Width, rect.Height);
        // A rectangle of 100 by 40 gives squares of 40 and a middle of 60 by 40. In a square one
        // the middle has no width, and the halves form a circle.
        Vector2 side = new(size), half = IsUpright ? new(0, size / 2) : new(size / 2, 0);
        Rect low = new(rect.Min, side), high = new(rect.Max - side, side);
        (First, Last) = IsUpright ? (high, low) : (low, high);
        Middle = new(rect.Min + half, rect.Size - 2 * half);
    }

    public bool IsUpright { get; }
    public Rect First { get; }
    public Rect Middle { get; }
    public Rect Last { get; }

    /// <summary>The angle at which the first half circle begins.</summary>
    public int Offset => IsUpright ? 0 : 90;
}
