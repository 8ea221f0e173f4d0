using System.Collections;
using DezoAudio;
using DezoEasing;

namespace Quillory.Environment.Weather;

/// <summary>Lightning: now and then the sky behind everything lights up, and thunder follows.</summary>
public sealed partial class LightningWeatherElement : WeatherElement
{
    const string FirstThunder = "ShortThunder1", SecondThunder = "ShortThunder2";

    /// <summary>In seconds.</summary>
    const float RiseDuration = 0.15f, FallDuration = 0.5f;

    Cached<Camera> m_Camera;

    /// <summary>The colour of a flash.</summary>
    [SceneData] public Color Lightning { get; set; } = Color.White;

    [FindBelow] public partial AudioSet? AudioSet { get; }

    public override WeatherElementType Type => WeatherElementType.Lightning;

    /// <summary>The colour of the sky that each flash goes back to.</summary>
    public Color CachedSkyColor { get; private set; }

    Camera? Camera => m_Camera.Get(this, WeatherCamera.Of);

    protected override void Begin()
    {
        CachedSkyColor = Camera?.Background ?? Color.Black;
        StartRoutine(LightningCycle());
    }

    protected override void End()
    {
        StopRoutines(nameof(LightningCycle));
        StopRoutines(nameof(LightUpSky));
    }

    /// <summary>Gives the sky its colour back: a flash that is cut short doesn't stay there.</summary>
    protected override void Disabled()
    {
        base.Disabled();
        if (IsActive)
            Camera?.Background = CachedSkyColor;
    }

    static string GetNextAudioSetElement(string current) => current == FirstThunder ? SecondThunder : FirstThunder;

    IEnumerator LightningCycle()
    {
        yield return Wait.Seconds(5);
        for (string sound = FirstThunder; ; sound = GetNextAudioSetElement(sound))
        {
            yield return Wait.Seconds(Chance.Range(4f, 12f));
            StopRoutines(nameof(LightUpSky));
            StartRoutine(LightUpSky(sound));
        }
    }

    IEnumerator LightUpSky(string sound)
    {
        for (float elapsed = 0; elapsed < RiseDuration; elapsed += Clock.Delta)
        {
            Camera?.Background = Color.Lerp(CachedSkyColor, Lightning, elapsed / RiseDuration);
            yield return null;
        }
        Camera?.Background = Lightning;
        AudioSet?.Play(sound);
        for (float elapsed = 0; elapsed < FallDuration; elapsed += Clock.Delta)
        {
            Camera?.Background = Color.Lerp(Lightning, CachedSkyColor, Sine.EaseInOut(0, 1, elapsed / FallDuration));
            yield return null;
        }
        Camera?.Background = CachedSkyColor;
    }
}
