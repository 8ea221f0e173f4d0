using DezoPlayset.Core;

namespace DezoPlayset.Effects.Weather;

/// <summary>Tapped, it leads the weather on.</summary>
public sealed partial class WeatherSwitcher : Component
{
    [Find] partial PassiveTouchSensor? Sensor { get; }

    [ListensTo(nameof(Sensor))]
    void OnTap() => WeatherManager.Instance?.Touch();
}
