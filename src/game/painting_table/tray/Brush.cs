using DezoDrawing;

namespace PaperTheatre.Painting;

/// <summary>A brush in the tray, which says how thick the lines are.</summary>
public sealed partial class Brush : TrayTool
{
    [SceneData] public LineOptions Line { get; set; }

    protected override void Choose() => Easel?.Choose(this);
}
