/*
 * Builds the fill and the outline of a rounded rectangle from quarter circles and straight pieces.
 * RoundCorners gives both the same limited radius, corner squares and starting angles, so the band
 * follows the edge of the fill. SquareAt and OffsetAt must number the corners in the same order.
 */
using Stagehand.UI;

namespace DezoUI;

/// <summary>A rectangle with round corners.</summary>
public sealed partial class RectangleGraphic : ShapeGraphic
{
    [SceneData] public float Radius { get; set => Change(ref field, value); }

    private protected override void AddShape(List<GraphicVertex> verts, in Rect rect)
    {
        RoundCorners corners = new(rect, Radius);
        for (int i = 0; i < RoundCorners.Count; i++)
            GraphicUtil.AddEllipseFill(verts, corners.SquareAt(i), Color, Type, RoundCorners.OffsetAt(i), 90);
        // Three strips fill the rest without overlapping, as an overlap would show in a
        // translucent colour. For 100 by 40 and a radius of 10 they are 10 by 20, 80 by 40 and 10
        // by 20.
        float radius = corners.Radius, straight = rect.Height - 2 * radius;
        GraphicUtil.AddRectFill(verts, new(rect.X, rect.Y + radius, radius, straight), Color, Type);
        GraphicUtil.AddRectFill(verts, new(rect.X + radius, rect.Y, rect.Width - 2 * radius, rect.Height), Color, Type);
        GraphicUtil.AddRectFill(verts, new(rect.Max.X - radius, rect.Y + radius, radius, straight), Color, Type);
    }
}

public sealed partial class RectangleOutline : ShapeOutline
{
    private protected override void AddOutline(List<GraphicVertex> verts, Graphic graphic, in Rect rect)
    {
        if (graphic is not RectangleGraphic rectangle)
            return;
        RoundCorners corners = new(rect, rectangle.Radius);
        for (int i = 0; i < RoundCorners.Count; i++)
            GraphicUtil.AddEllipseOutline(verts, corners.SquareAt(i), Color, Size, Type, RoundCorners.OffsetAt(i), 90);
        float radius = corners.Radius;
        // Each is shortened along the edges it is used for, so the straight bands end where the
        // quarter circles begin.
        Rect upright = new(rect.X, rect.Y + radius, rect.Width, rect.Height - 2 * radius), lying = new(rect.X + radius, rect.Y, rect.Width - 2 * radius, rect.Height);
        GraphicUtil.AddRectOutline(verts, upright, Color, Size, Type, EdgeType.Left);
        GraphicUtil.AddRectOutline(verts, upright, Color, Size, Type, EdgeType.Right);
        GraphicUtil.AddRectOutline(verts, lying, Color, Size, Type, EdgeType.Top);
        GraphicUtil.AddRectOutline(verts, lying, Color, Size, Type, EdgeType.Bottom);
    }
}

/// <summary>
/// The squares in which the corners are drawn as quarters of a circle, from the lower left one clockwise. They never overlap.
/// </summary>
readonly struct RoundCorners(Rect rect, float radius)
{
    public const int Count = 4;

    /// <summary>
    /// At most half the shorter side: in a rectangle of 100 by 40, a radius of 50 becomes 20.
    /// </summary>
    public float Radius { get; } = MathF.Min(radius, MathF.Min(rect.Width, rect.Height) / 2);

    public Rect SquareAt(int corner)
    {
        // Corners 0 and 1 lie on the left, 1 and 2 at the top; their quarters begin at 180, 90, 0
        // and 270 degrees.
        Vector2 size = new(Radius * 2);
        return new(new Vector2(corner < 2 ? rect.X : rect.Max.X - size.X, corner is 0 or 3 ? rect.Y : rect.Max.Y - size.Y), size);
    }

    /// <summary>The angle at which the quarter circle of a corner begins.</summary>
    public static int OffsetAt(int corner) => (540 - corner * 90) % 360;
}
