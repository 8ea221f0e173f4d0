namespace DezoCrew.Utils;

/// <summary>A colour that is painted in a mesh, and the one to show in its place.</summary>
[SceneData]
public partial record struct ColorSwapPair(Color MeshColor, Color NewColor);

/// <summary>Gives the meshes of its renderers other colours, without touching meshes or materials that others use, too.</summary>
public sealed partial class MeshColorSwap : Component
{
    /// <summary>How many vectors the shader has room for: two for each pair of colours.</summary>
    public const int MaxColorsVectorLength = 16;

    /// <summary>The shader that shows the exchanged colours.</summary>
    public const string ShaderName = "Dezo/Crew/MeshColorSwap (Scripted)";

    public static readonly int ColorsCountPropertyId = ShaderProperty.Id("_ColorsCount"), ColorsPropertyId = ShaderProperty.Id("_Colors");

    readonly Vector4[] m_ColorVectors = new Vector4[MaxColorsVectorLength];
    readonly PropertyBlock m_Block = new();

    [SceneData]
    public ColorSwapPair[] Swaps
    {
        get;
        set => (field, IsColorsVectorsUpdated) = (value, false);
    } = [];

    [SceneData] public List<Stagehand.Renderer?> Renderers { get; internal set; } = [];
    [SceneData] public bool ApplyOnStart { get; set; }
    [SceneData] public bool ApplyInUpdate { get; set; }

    public bool IsColorsVectorsUpdated { get; private set; }

    /// <summary>How many of the vectors the shader reads.</summary>
    public int ColorsCount => Math.Min(2 * Swaps.Length, MaxColorsVectorLength);

    public Vector4[] ColorsVectors
    {
        get
        {
            if (!IsColorsVectorsUpdated && Swaps.Length > 0)
            {
                for (int i = 0; i < ColorsCount / 2; i++)
                    (m_ColorVectors[2 * i], m_ColorVectors[2 * i + 1]) = (Swaps[i].MeshColor, Swaps[i].NewColor);
                IsColorsVectorsUpdated = true;
            }
            return m_ColorVectors;
        }
    }

    public void Apply()
    {
        foreach (Stagehand.Renderer? renderer in Renderers)
        {
            if (!renderer.Exists())
                continue;
            renderer.GetProperties(m_Block);
            m_Block.SetVectors(ColorsPropertyId, ColorsVectors);
            m_Block.SetInt(ColorsCountPropertyId, ColorsCount);
            renderer.SetProperties(m_Block);
        }
    }

    public void SetNewColor(int swapIndex, Color newColor)
    {
        if ((uint)swapIndex >= (uint)Swaps.Length)
            return;
        Swaps[swapIndex].NewColor = newColor;
        IsColorsVectorsUpdated = false;
    }

    /// <summary>Shows what is painted in the mesh again, from the next <see cref="Apply"/> on.</summary>
    public void ResetNewColor(int swapIndex)
    {
        if ((uint)swapIndex < (uint)Swaps.Length)
            SetNewColor(swapIndex, Swaps[swapIndex].MeshColor);
    }

    public void ResetAllNewColors()
    {
        for (int i = 0; i < Swaps.Length; i++)
            ResetNewColor(i);
    }

    protected override void Reset()
    {
        Renderers = [.. FindAllBelow<Stagehand.Renderer>(includeInactive: true)];
        IsEnabled = false;
    }

    protected override void Start()
    {
        if (ApplyOnStart)
            Apply();
    }

    protected override void Update()
    {
        if (ApplyInUpdate)
            Apply();
    }
}
