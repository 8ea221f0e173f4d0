using DezoDrawing;

namespace PaperTheatre.Painting;

/// <summary>A brush in the tray, which says how thick the lines are.</summary>
public sealed partial class Brush : TrayTool
{
    readonly PropertyBlock m_Color = new();

    [SceneData] public LineOptions Line { get; set; }

    /// <summary>The part of the brush that shows the colour: white as it was drawn.</summary>
    [SceneData] public partial Renderer? Paint { get; set; }

    public void Dip(Color color)
    {
        m_Color.SetColor(ShaderProperty.Color, color);
        Paint?.SetProperties(m_Color);
    }

    protected override void Choose() => Easel?.Choose(this);
}
