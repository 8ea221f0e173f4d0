using System.Collections;
using DezoEasing;

namespace Quillory.Environment.Weather;

/// <summary>Eases the colours of the sky, the clouds and the hills from one weather to the next.</summary>
public sealed partial class WeatherColourManager : Component
{
    CloudColorController[]? m_CloudColorControllers;
    HillColorController[]? m_HillColorControllers;

    [SceneData] public WeatherColorSet SunnyColours { get; set; }
    [SceneData] public WeatherColorSet RainyColours { get; set; }

    [FindBelow] public partial SkyColorController? Sky { get; }

    CloudColorController[] Clouds => m_CloudColorControllers ??= FindAllBelow<CloudColorController>();
    HillColorController[] Hills => m_HillColorControllers ??= FindAllBelow<HillColorController>();

    /// <summary>The colours of a weather. None for snow, which leaves them alone.</summary>
    public WeatherColorSet? GetColorSet(WeatherPatternType type) => type switch
    {
        WeatherPatternType.Sunny or WeatherPatternType.SunnyWithRainbow => SunnyColours,
        WeatherPatternType.Rainy or WeatherPatternType.RainyWithLightning => RainyColours,
        _ => null,
    };

    public IEnumerator TransitionColours(WeatherPatternType type, float duration)
    {
        if (GetColorSet(type) is not { } set)
            yield break;
        // A flash of lightning may have left the sky in any colour.
        Sky?.RefreshCachedColor();
        for (float elapsed = 0; elapsed < duration; elapsed += Clock.Delta)
        {
            UpdateColors(Sine.EaseInOut(0, 1, elapsed / duration), set);
            yield return null;
        }
        UpdateColors(1, set);
        UpdateCachedColors(set);
    }

    void UpdateColors(float t, in WeatherColorSet set)
    {
        if (Sky is { } sky)
            sky.UpdateColor(Color.Lerp(sky.CachedColor, set.Sky, t));
        UpdateColors(Clouds, set.Cloud, t);
        UpdateColors(Hills, set.Hill, t);
    }

    /// <summary>Gives all meshes of a kind the same colour, on its way from the one that the first of them had.</summary>
    static void UpdateColors(MeshColorController[] controllers, Color target, float t)
    {
        if (Array.Find(controllers, static controller => controller.Exists()) is not { } first)
            return;
        Color color = Color.Lerp(first.CachedColor, target, t);
        foreach (MeshColorController controller in controllers)
            controller.OrNull()?.UpdateColor(color);
    }

    void UpdateCachedColors(in WeatherColorSet set)
    {
        Sky?.CachedColor = set.Sky;
        foreach (CloudColorController cloud in Clouds)
            cloud.CachedColor = set.Cloud;
        foreach (HillColorController hill in Hills)
            hill.CachedColor = set.Hill;
    }

    /// <summary>The colours of a weather. Cloud and hill are multiplied with the colours that these were drawn in.</summary>
    [SceneData]
    public readonly partial record struct WeatherColorSet(Color Sky, Color Cloud, Color Hill);
}
