using System.Collections;

namespace Quillory.Environment.Weather;

public enum WeatherManagerState { Unknown, Ready, Busy }

/// <summary>
/// The weather of a season. It changes only when it is asked to, one change at a time: whoever asks during one is not heard. The
/// patterns say how each weather comes, and the elements below it are what they are made of.
/// </summary>
public sealed class WeatherManager : Component
{
    Dictionary<WeatherPatternType, IWeatherPattern>? m_Patterns;
    Dictionary<WeatherElementType, IWeatherElement>? m_Elements;
    Cached<WeatherColourManager> m_ColorManager;

    /// <summary>The weather to which the season has changed last, or is changing now.</summary>
    public WeatherPatternType CurrentWeatherPattern { get; private set; }

    public WeatherManagerState State { get; private set; }

    /// <summary>The patterns below the manager by their types. What comes into the scene after the first look isn't among them.</summary>
    public IReadOnlyDictionary<WeatherPatternType, IWeatherPattern> Patterns =>
        m_Patterns ??= FindAllBelow<IWeatherPattern>().ToDictionary(static pattern => pattern.Type);

    public IReadOnlyDictionary<WeatherElementType, IWeatherElement> Elements =>
        m_Elements ??= FindAllBelow<IWeatherElement>().ToDictionary(static element => element.Type);

    public WeatherColourManager? ColourManager => m_ColorManager.Get(this, static self => self.Find<WeatherColourManager>());

    public void ChangeWeather(WeatherPatternType type)
    {
        if (State == WeatherManagerState.Busy)
            return;
        if (Patterns.GetValueOrDefault(type).OrNull() is not { } pattern)
        {
            Log.Error($"'{Name}' has no weather pattern of the type {type}, so the weather stays as it is.", this);
            return;
        }
        StopActiveWeatherElements();
        StartRoutine(Change(pattern));
        CurrentWeatherPattern = type;
    }

    public void StopActiveWeatherElements()
    {
        foreach (IWeatherElement element in Elements.Values)
        {
            if (element.Exists() && element.IsActive)
                element.Stop();
        }
    }

    IEnumerator Change(IWeatherPattern pattern)
    {
        State = WeatherManagerState.Busy;
        try
        {
            yield return StartRoutine(pattern.ChangeWeather(this));
        }
        finally
        {
            // However the pattern ended: a weather that stays busy could never be changed again.
            State = WeatherManagerState.Ready;
        }
    }
}
