using System.Collections;
using DezoAudio;

namespace Quillory.Environment.Weather;

/// <summary>
/// A rainbow rises where the child looks, and stays until it is out of the picture; then the weather is simply sunny.
/// </summary>
public sealed partial class RainbowWeatherElement : WeatherElement
{
    static readonly Wait s_BetweenLooks = Wait.Seconds(0.5f);

    RainbowBand[]? m_Bands;

    [SceneData] public float OnAlpha { get; set; } = 1;
    [SceneData] public float OffAlpha { get; set; }

    /// <summary>How long the rainbow takes to appear, in seconds.</summary>
    [SceneData] public float OnDuration { get; set; } = 2;
    [SceneData] public float OffDuration { get; set; } = 1;

    [FindAbove] public partial WeatherManager? WeatherManager { get; }
    [FindBelow] public partial AudioSet? AudioSet { get; }
    [Find] public partial Wrap? Wrap { get; }

    public override WeatherElementType Type => WeatherElementType.Rainbow;

    public float Alpha { get; private set; }

    RainbowBand[] Bands => m_Bands ??= FindAllBelow<RainbowBand>();

    protected override void Wake() => SetAlphas(OffAlpha);

    protected override void Begin()
    {
        StopAllRoutines();
        RiseBeforeCamera();
        AudioSet?.Play("Sparkles");
        StartRoutine(TransitionAlpha(OnAlpha, OnDuration));
        StartRoutine(TurnOffWhenNotVisible());
    }

    protected override void End()
    {
        StopAllRoutines();
        StartRoutine(TransitionAlpha(OffAlpha, OffDuration));
    }

    /// <summary>Puts the rainbow before the camera. Anywhere else on the lap nobody would see it, and it would be over at once.</summary>
    void RiseBeforeCamera()
    {
        if (Wrap is not { } wrap || WeatherCamera.Of(this) is not { } camera)
            return;
        Vector3 before = camera.Transform.Position;
        wrap.Position = wrap.Position with { X = before.X, Y = before.Y };
        // Its place within the lap may have been shown on another one.
        wrap.DisplayPosition = wrap.Position;
    }

    IEnumerator TransitionAlpha(float target, float duration)
    {
        float start = Alpha;
        for (float elapsed = 0; elapsed < duration; elapsed += Clock.Delta)
        {
            SetAlphas(start + (target - start) * elapsed / duration);
            yield return null;
        }
        SetAlphas(target);
    }

    IEnumerator TurnOffWhenNotVisible()
    {
        do
            yield return s_BetweenLooks;
        while (Array.Exists(Bands, static band => band.Exists() && band.IsVisible));
        WeatherManager?.ChangeWeather(WeatherPatternType.Sunny);
    }

    void SetAlphas(float alpha)
    {
        foreach (RainbowBand band in Bands)
            band.OrNull()?.SetAlpha(alpha);
        Alpha = alpha;
    }
}

/// <summary>One colour of a rainbow.</summary>
public sealed partial class RainbowBand : Component
{
    readonly PropertyBlock m_Properties = new();

    [SceneData] public Color Color { get; set; } = Color.White;

    [Find] public partial MeshRenderer? Renderer { get; }

    public bool IsVisible => Renderer?.IsVisible ?? false;

    public void SetAlpha(float alpha)
    {
        m_Properties.SetColor(ShaderProperty.Color, Color with { A = alpha });
        Renderer?.SetProperties(m_Properties);
    }
}
