namespace Quillory.Environment.Weather;

/// <summary>Gives the mesh on its object a colour that follows the weather.</summary>
public abstract partial class MeshColorController : Component
{
    readonly PropertyBlock m_Properties = new();

    [SceneData] public Color StartColor { get; set; } = Color.White;

    [Find] public partial Renderer? Renderer { get; }

    /// <summary>The colour that the next change begins from.</summary>
    public Color CachedColor { get; set; }

    public void UpdateColor(Color color)
    {
        m_Properties.SetColor(ShaderProperty.Color, color);
        Renderer?.SetProperties(m_Properties);
    }

    protected override void Wake() => CachedColor = StartColor;
}

public sealed class CloudColorController : MeshColorController;

public sealed class HillColorController : MeshColorController;

/// <summary>Gives the sky a colour that follows the weather: the one that the camera on its object begins each picture with.</summary>
public sealed partial class SkyColorController : Component
{
    [Find] public partial Camera? Camera { get; }

    public Color CachedColor { get; set; }

    public void UpdateColor(Color color) => Camera?.Background = color;

    public void RefreshCachedColor() => CachedColor = Camera?.Background ?? CachedColor;

    protected override void Wake() => RefreshCachedColor();
}
