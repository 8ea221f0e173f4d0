namespace DezoPlayset.Effects.Color;

/// <summary>Gives one renderer a colour of its own, whoever else shares the material. Without a renderer, it colours everything below the tint beside it.</summary>
public sealed partial class MaterialColorer : Component
{
    const float SmallestSquared = 1e-10f;

    readonly PropertyBlock m_Properties = new();
    [SceneData] Stagehand.Color m_Color = Stagehand.Color.White;

    [SceneData] public partial Renderer? Renderer { get; set; }
    [Find] partial Tint? Tint { get; }

    /// <summary>The name of the shader's colour that is set.</summary>
    [SceneData] public string PropertyName { get; set; } = "_Color";

    public int ColorPropertyID { get; set; }

    public Stagehand.Color Color
    {
        get => m_Color;
        set
        {
            if (((Vector4)value - (Vector4)m_Color).LengthSquared() < SmallestSquared)
                return;
            m_Color = value;
            ApplyColor(value);
        }
    }

    public void ApplyColor(Stagehand.Color color)
    {
        if (Renderer is null)
            Tint?.Color = color;
        if (Renderer is not { } renderer || renderer.SharedMaterial?.Has(ColorPropertyID) != true)
            return;
        renderer.GetProperties(m_Properties);
        m_Properties.SetColor(ColorPropertyID, color);
        renderer.SetProperties(m_Properties);
    }

    protected override void Wake()
    {
        ColorPropertyID = ShaderProperty.Id(PropertyName);
        ApplyColor(m_Color);
    }
}
