using System.Collections;

namespace Quillory.Environment.Weather;

/// <summary>The base of all patterns of weather. It knows the way to their colours.</summary>
public abstract class WeatherPattern : Component, IWeatherPattern
{
    /// <summary>In seconds.</summary>
    const float TransitionDuration = 1;

    public abstract WeatherPatternType Type { get; }

    public abstract IEnumerator ChangeWeather(WeatherManager? weatherManager);

    protected static void Play(WeatherManager? manager, WeatherElementType element) => manager?.Elements.GetValueOrDefault(element).OrNull()?.Play();

    /// <summary>Gives the sky, the clouds and the hills the pattern's colours little by little. The routine ends when they have them.</summary>
    protected Routine? TransitionColours(WeatherManager? manager) =>
        manager?.ColourManager is { } colours ? StartRoutine(colours.TransitionColours(Type, TransitionDuration)) : null;
}

public sealed class SunnyWeatherPattern : WeatherPattern
{
    public override WeatherPatternType Type => WeatherPatternType.Sunny;

    public override IEnumerator ChangeWeather(WeatherManager? weatherManager)
    {
        yield return TransitionColours(weatherManager);
    }
}

public sealed class SunnyWithRainbowWeatherPattern : WeatherPattern
{
    public override WeatherPatternType Type => WeatherPatternType.SunnyWithRainbow;

    public override IEnumerator ChangeWeather(WeatherManager? weatherManager)
    {
        if (!weatherManager.Exists())
            yield break;
        yield return TransitionColours(weatherManager);
        Play(weatherManager, WeatherElementType.Rainbow);
    }
}

public sealed class RainyWeatherPattern : WeatherPattern
{
    public override WeatherPatternType Type => WeatherPatternType.Rainy;

    public override IEnumerator ChangeWeather(WeatherManager? weatherManager)
    {
        Play(weatherManager, WeatherElementType.Rain);
        Play(weatherManager, WeatherElementType.CloudMonster);
        yield return TransitionColours(weatherManager);
    }
}

/// <summary>Brings rain, and lightning as soon as the sky is dark: each flash goes back to the colour that it finds.</summary>
public sealed class RainyWithLightningWeatherPattern : WeatherPattern
{
    public override WeatherPatternType Type => WeatherPatternType.RainyWithLightning;

    public override IEnumerator ChangeWeather(WeatherManager? weatherManager)
    {
        Play(weatherManager, WeatherElementType.Rain);
        Play(weatherManager, WeatherElementType.CloudMonster);
        yield return TransitionColours(weatherManager);
        Play(weatherManager, WeatherElementType.Lightning);
    }
}

/// <summary>Brings snow, which falls from any sky, so the colours stay.</summary>
public sealed class SnowyWeatherPattern : WeatherPattern
{
    public override WeatherPatternType Type => WeatherPatternType.Snowy;

    public override IEnumerator ChangeWeather(WeatherManager? weatherManager)
    {
        Play(weatherManager, WeatherElementType.Snow);
        yield break;
    }
}
