namespace DezoPlayset.Spots.Common;

/// <summary>Lets what a renderer shows move as a wave that runs on with every step, if its shader knows how.</summary>
public abstract partial class ShaderWave : Component
{
    PropertyBlock? m_MaterialPropertyBlock;

    [SceneData] public float Amplitude { get; set; }

    /// <summary>The way from crest to crest, in the units of the mesh.</summary>
    [SceneData] public float Wavelength { get; set; } = 1;

    /// <summary>The part of a wavelength that it has gone, above -1 and below 1.</summary>
    [SceneData] public float Phase { get; set => field = value % 1; }

    /// <summary>What a step adds to the phase.</summary>
    [SceneData] public float Velocity { get; set; }

    [SceneData, FindBelow] public partial MeshRenderer? Renderer { get; set; }

    public int AmplitudePropertyID { get; } = ShaderProperty.Id("_Amplitude");
    public int WavelengthPropertyID { get; } = ShaderProperty.Id("_Wavelength");
    public int PhasePropertyID { get; } = ShaderProperty.Id("_Phase");

    /// <summary>Whether the renderer has a shader for waves.</summary>
    public bool IsWaving => Renderer?.SharedMaterial is { } material && material.Has(AmplitudePropertyID) && material.Has(WavelengthPropertyID) && material.Has(PhasePropertyID);

    /// <summary>Moves the wave one step on.</summary>
    public void UpdateWave()
    {
        Phase += Velocity;
        ApplyProperties();
    }

    public void ApplyProperties()
    {
        if (!IsWaving)
            return;
        if (m_MaterialPropertyBlock is null)
            Renderer!.GetProperties(m_MaterialPropertyBlock = new());
        m_MaterialPropertyBlock.SetFloat(AmplitudePropertyID, Amplitude);
        m_MaterialPropertyBlock.SetFloat(WavelengthPropertyID, Wavelength);
        m_MaterialPropertyBlock.SetFloat(PhasePropertyID, Phase);
        Renderer!.SetProperties(m_MaterialPropertyBlock);
    }

    protected override void Start() => ApplyProperties();
}
