namespace DezoUtils;

/// <summary>
/// Colours a mesh by gradients that change with a progress, such as the sky in the course of a day. Its material gets a small texture with
/// a column for each gradient, from start to end upwards, and the <see cref="Progress"/>.
/// </summary>
public abstract partial class AbstractColorRamp : Component
{
    /// <summary>The height of the texture in pixels.</summary>
    public const int GRADIENT_MAX_COLORS = 128;

    static readonly int s_ProgressProperty = ShaderProperty.Id("_Progress");
    [SceneData] float m_Interval;

    /// <summary>The columns of the texture. After a change, make it anew with <see cref="CreateColorRamp"/>.</summary>
    [SceneData] public List<ColorGradient> GradientColors { get; set; } = [];

    public Texture? ColorRamp { get; private set; }
    public PropertyBlock MaterialPropertyBlock { get; } = new();

    [SceneData, Find] public partial Renderer? Renderer { get; set; }

    /// <summary>Which gradient is shown: 0 is the first and 1 the last, and between two of them their colours mix.</summary>
    public float Progress
    {
        get => m_Interval;
        set
        {
            m_Interval = Math.Clamp(value, 0, 1);
            UpdateProgress();
        }
    }

    public void CreateColorRamp()
    {
        if (Renderer is not { } renderer)
            return;
        if (GradientColors.Count == 0)
            InitializeGradientColors();
        int width = GradientColors.Count;
        if (ColorRamp?.Width != width)
        {
            ColorRamp?.Destroy();
            ColorRamp = new Texture(width, GRADIENT_MAX_COLORS, "Color Ramp");
        }
        Color32[] pixels = new Color32[width * GRADIENT_MAX_COLORS];
        for (int i = 0; i < pixels.Length; i++)
            pixels[i] = (Color32)GradientColors[i % width].Evaluate(i / width / (GRADIENT_MAX_COLORS - 1f));
        ColorRamp.SetPixels(pixels);
        MaterialPropertyBlock.SetTexture(ShaderProperty.MainTexture, ColorRamp);
        renderer.SetProperties(MaterialPropertyBlock);
    }

    public void InitializeGradientColors() => GradientColors = [new ColorGradient(Color.Black, Color.White)];

    public void UpdateProgress()
    {
        MaterialPropertyBlock.SetFloat(s_ProgressProperty, m_Interval);
        Renderer?.SetProperties(MaterialPropertyBlock);
    }

    protected override void Start()
    {
        CreateColorRamp();
        UpdateProgress();
    }

    protected override void Destroyed() => ColorRamp?.Destroy();
}
