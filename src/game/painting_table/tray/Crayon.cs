namespace PaperTheatre.Painting;

/// <summary>A crayon in the tray, which gives the brush its colour.</summary>
public sealed partial class Crayon : TrayTool
{
    [SceneData] public Color Color { get; set; }

    protected override void Choose() => Easel?.Choose(this);
}
