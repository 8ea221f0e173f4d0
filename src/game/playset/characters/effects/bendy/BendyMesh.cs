namespace DezoPlayset.Effects.Bendy;

/// <summary>A mesh that curves: its shader turns each vertex about the mesh's origin, the further the higher it lies.</summary>
public sealed partial class BendyMesh : Component
{
    static readonly int s_Bend = ShaderProperty.Id("_Bend");

    readonly PropertyBlock m_Properties = new();

    [SceneData, Find] public partial MeshRenderer? Renderer { get; set; }

    /// <summary>How much the mesh curves, in degrees for each unit of height.</summary>
    [SceneData]
    public float BendAmount
    {
        get;
        set
        {
            if (field == value)
                return;
            field = value;
            ApplyBend(value);
        }
    }

    /// <summary>False where there is nothing to show, or its material doesn't know how to curve.</summary>
    public bool CanBend => Renderer?.SharedMaterial?.Has(s_Bend) ?? false;

    public void ApplyBend(float value)
    {
        if (!CanBend || Renderer is not { } renderer)
            return;
        renderer.GetProperties(m_Properties);
        m_Properties.SetFloat(s_Bend, value);
        renderer.SetProperties(m_Properties);
    }

    protected override void Enabled() => ApplyBend(BendAmount);
}
