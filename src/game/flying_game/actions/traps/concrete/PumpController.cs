using DezoEngine;
using Quillory.Environment.Weather;

namespace Quillory.Actions.Traps.Concrete;

/// <summary>A pump that brings its own weather with one use, and the sun with the next.</summary>
public sealed partial class PumpController : AlternatingTrapController
{
    /// <summary>The weather that the pump brings: rain with lightning, or snow. It knows no other.</summary>
    [SceneData] internal WeatherPatternType m_TargetWeatherPattern = WeatherPatternType.Sunny;

    [FindAbove] public partial WeatherManager? WeatherManager { get; }

    public override void OnMeshAnimatorFrame(MeshAnimator animator)
    {
        base.OnMeshAnimatorFrame(animator);
        // A manager that is busy doesn't listen, so the next picture asks again.
        if (animator.Name == "Hit" && WeatherManager is { } manager && Wanted(manager.CurrentWeatherPattern, animator.CurrentFrame) is { } weather)
            manager.ChangeWeather(weather);
    }

    protected override void Update()
    {
        base.Update();
        // The sky can clear up without it.
        if (State == TrapState.Idle && ChooseIdleElement() != CurrentIdleElement)
            PlayIdleAnimation();
    }

    private protected override NextIdleElement ChooseIdleElement() =>
        WeatherManager?.CurrentWeatherPattern is null or WeatherPatternType.Sunny or WeatherPatternType.SunnyWithRainbow ? NextIdleElement.Idle1 : NextIdleElement.Idle2;

    WeatherPatternType? Wanted(WeatherPatternType now, int frame) => (CurrentIdleElement, now, m_TargetWeatherPattern) switch
    {
        (NextIdleElement.Idle1, WeatherPatternType.Sunny or WeatherPatternType.SunnyWithRainbow, WeatherPatternType.RainyWithLightning) when frame > 101 => WeatherPatternType.RainyWithLightning,
        (NextIdleElement.Idle1, WeatherPatternType.Sunny or WeatherPatternType.SunnyWithRainbow, WeatherPatternType.Snowy) when frame > 19 => WeatherPatternType.Snowy,
        (NextIdleElement.Idle2, WeatherPatternType.Rainy or WeatherPatternType.RainyWithLightning, WeatherPatternType.RainyWithLightning) when frame > 23 => WeatherPatternType.SunnyWithRainbow,
        (NextIdleElement.Idle2, WeatherPatternType.Snowy, WeatherPatternType.Snowy) when frame > 23 => WeatherPatternType.Sunny,
        _ => null,
    };
}
