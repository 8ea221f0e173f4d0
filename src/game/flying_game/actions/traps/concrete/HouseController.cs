using System.Collections;
using Quillory.Actions.Traps;
using Quillory.Environment.Weather;

namespace Quillory.Actions.Concrete;

/// <summary>
/// The house where the flyer lives: a season begins with the flyer in it. Whoever stays in while the weather is foul finds the sun when
/// it comes out.
/// </summary>
public sealed partial class HouseController : TrapController
{
    const float SecondsToSunshine = 20;

    [FindAbove] public partial WeatherManager? WeatherManager { get; }

    bool IsFoul => WeatherManager is { CurrentWeatherPattern: not (WeatherPatternType.Sunny or WeatherPatternType.SunnyWithRainbow) };

    /// <summary>Shows the house as it looks when all is over, without anything that leads there.</summary>
    public void FastForwardDone()
    {
        State = TrapState.Done;
        if (MeshSet is not { } set || Flow?.Current is not { DoneAnimator: { } done } place)
            return;
        if (!done.IsEnabled)
            Log.Info($"{Name}: Done animator is disabled", this);
        set.Activate(place.DoneKey, _ => done.Stop(done.LastIndex));
    }

    public override void Done()
    {
        switch (MeshSet?.ActiveElement?.Key)
        {
            case "Element1/Hit" when IsFoul:
                StartRoutine(DelayedWeatherSwitch());
                break;
            case "Element2/Hit" when IsFoul:
                StopRoutines(nameof(DelayedWeatherSwitch));
                break;
        }
        base.Done();
    }

    IEnumerator DelayedWeatherSwitch()
    {
        yield return Wait.Seconds(SecondsToSunshine);
        WeatherManager?.ChangeWeather(WeatherManager.CurrentWeatherPattern == WeatherPatternType.Snowy ? WeatherPatternType.Sunny : WeatherPatternType.SunnyWithRainbow);
    }
}
