namespace DezoPlayset.Effects;

/// <summary>A strip that its shader moves as a wave, such as water or a flame. The values are its own; it shares its material.</summary>
public abstract partial class ShaderWave : Component
{
    static readonly int s_Amplitude = ShaderProperty.Id("_Amplitude"), s_Wavelength = ShaderProperty.Id("_Length"), s_Phase = ShaderProperty.Id("_Phase");

    readonly PropertyBlock m_Properties = new();

    [SceneData, FindBelow] public partial MeshRenderer? Renderer { get; set; }

    /// <summary>In units of the strip.</summary>
    [SceneData] public float Amplitude { get; set; }

    /// <summary>From crest to crest.</summary>
    [SceneData] public float Wavelength { get; set; } = 1;

    /// <summary>The part of a wavelength by which the wave has moved on.</summary>
    [SceneData] public float Phase { get; set => field = value % 1; }

    /// <summary>The change of phase in a step.</summary>
    [SceneData] public float Velocity { get; set; }

    /// <summary>Whether the material moves as a wave at all.</summary>
    public new bool IsEnabled => Renderer?.SharedMaterial is { } material && material.Has(s_Amplitude) && material.Has(s_Wavelength) && material.Has(s_Phase);

    /// <summary>One step.</summary>
    public void UpdateWave()
    {
        Phase += Velocity;
        ApplyProperties();
    }

    public void ApplyProperties()
    {
        if (!IsEnabled || Renderer is not { } renderer)
            return;
        renderer.GetProperties(m_Properties);
        m_Properties.SetFloat(s_Amplitude, Amplitude);
        m_Properties.SetFloat(s_Wavelength, Wavelength);
        m_Properties.SetFloat(s_Phase, Phase);
        renderer.SetProperties(m_Properties);
    }

    protected override void Start() => ApplyProperties();
}
