/*
 * Draws the ellipse that fits the rectangle, or a band along its edge, as one full turn.
 */
using Stagehand.UI;

namespace DezoUI;

public sealed partial class EllipseGraphic : ShapeGraphic
{
    private protected override void AddShape(List<GraphicVertex> verts, in Rect rect) => GraphicUtil.AddEllipseFill(verts, rect, Color, Type, 0, 360);
}

public sealed partial class EllipseOutline : ShapeOutline
{
    private protected override void AddOutline(List<GraphicVertex> verts, Graphic graphic, in Rect rect)
    {
        // The inherited search accepts any graphic, so other shapes are passed over here.
        if (graphic is EllipseGraphic)
            GraphicUtil.AddEllipseOutline(verts, rect, Color, Size, Type, 0, 360);
    }
}
