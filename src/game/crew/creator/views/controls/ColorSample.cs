namespace DezoCrew.Creator.Views.Controls;

/// <summary>Shows a colour.</summary>
public sealed partial class ColorSample : Component
{
    PropertyBlock? m_Properties;

    [SceneData, FindBelow] public partial Renderer? Renderer { get; set; }

    /// <summary>The property of the renderer's shader that takes the colour.</summary>
    [SceneData] public string ColorPropertyName { get; set; } = "";

    [SceneData]
    public Color Color
    {
        get;
        set
        {
            field = value;
            UpdateRenderer();
        }
    }

    public void UpdateRenderer()
    {
        if (Renderer is not { } renderer)
            return;
        m_Properties ??= new();
        renderer.GetProperties(m_Properties);
        m_Properties.SetColor(ShaderProperty.Id(ColorPropertyName), Color);
        renderer.SetProperties(m_Properties);
    }

    protected override void Enabled() => UpdateRenderer();

    protected override void Reset()
    {
        Renderer = FindBelow<Renderer>();
        ColorPropertyName = "_Color";
        Color = Color.White;
    }
}
