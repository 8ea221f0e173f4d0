using System.Collections;

namespace Quillory.Environment.Weather;

public enum WeatherPatternType { Sunny, SunnyWithRainbow, Rainy, RainyWithLightning, Snowy }

/// <summary>Brings in one kind of weather.</summary>
public interface IWeatherPattern
{
    WeatherPatternType Type { get; }

    /// <summary>The steps that lead to this weather; only the manager carries them out.</summary>
    IEnumerator ChangeWeather(WeatherManager? weatherManager);
}
