namespace DezoUtils;

/// <summary>
/// Gives the material of a sky its colours: a texture with a column for each gradient, from bottom to top, and how far the
/// day has gone through them.
/// </summary>
public sealed partial class SkyGradient : Component
{
    /// <summary>The height of the texture in pixels.</summary>
    public const int GRADIENT_MAX_COLORS = 128;

    static readonly int s_ProgressProperty = ShaderProperty.Id("_Progress");
    readonly PropertyBlock m_MaterialPropertyBlock = new();
    Texture? m_ColorRamp;
    [SceneData] float m_Interval;

    /// <summary>The columns of the texture.</summary>
    [SceneData] internal List<ColorGradient> GradientColors { get; set; } = [];

    /// <summary>From 0 to 1.</summary>
    public float Progress
    {
        get => m_Interval;
        set
        {
            m_Interval = Math.Clamp(value, 0, 1);
            SetProperty(static (block, sky) => block.SetFloat(s_ProgressProperty, sky.m_Interval));
        }
    }

    protected override void Start()
    {
        BuildColorRamp();
        Progress = m_Interval;
    }

    protected override void Destroyed() => m_ColorRamp?.Destroy();

    void BuildColorRamp()
    {
        if (Find<Renderer>() is null)
            return;
        if (GradientColors.Count == 0)
            GradientColors.Add(new ColorGradient(Color.Black, Color.White));
        int width = GradientColors.Count;
        Color32[] pixels = new Color32[width * GRADIENT_MAX_COLORS];
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = (Color32)GradientColors[i % width].Evaluate(i / width / (GRADIENT_MAX_COLORS - 1f));
        if (m_ColorRamp?.Width != width)
        {
            m_ColorRamp?.Destroy();
            m_ColorRamp = new Texture(width, GRADIENT_MAX_COLORS, "Color Ramp");
        }
        m_ColorRamp.SetPixels(pixels);
        SetProperty(static (block, sky) => block.SetTexture(ShaderProperty.MainTexture, sky.m_ColorRamp));
    }

    void SetProperty(Action<PropertyBlock, SkyGradient> set)
    {
        if (Find<Renderer>() is not { } renderer)
            return;
        renderer.GetProperties(m_MaterialPropertyBlock);
        set(m_MaterialPropertyBlock, this);
        renderer.SetProperties(m_MaterialPropertyBlock);
    }
}
