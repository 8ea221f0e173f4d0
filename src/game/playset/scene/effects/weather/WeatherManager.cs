using DezoPlayset.Audio;
using DezoPlayset.Spots;

namespace DezoPlayset.Effects.Weather;

public enum WeatherState { Clear, Rain, Thunder, Rainbow }

/// <summary>
/// The weather of a playset. Each touch of a cloud leads on: rain, thunder, a rainbow, and rain again. Left alone, it goes the same
/// way by itself until the sky is clear.
/// </summary>
public sealed partial class WeatherManager : SpotDriver
{
    /// <summary>How long a weather lasts before a touch leads on, in seconds. A cloud that is tapped in fast succession is only squashed.</summary>
    const float LeastDuration = 0.8f;

    /// <summary>How rain comes and goes: the part of the way left that a step adds to the speed, and the part of the speed that a step leaves.</summary>
    const float Response = 0.0025f, Damping = 0.8f;

    /// <summary>A difference in the rain that nobody sees.</summary>
    const float Smallest = 0.002f;

    static readonly SceneService<WeatherManager> s_Instance = new();
    float m_Speed;

    public event Action<WeatherState>? OnDidChange;

    public static WeatherManager? Instance => s_Instance.Instance;

    // In seconds, when nobody touches a cloud.
    [SceneData] public float RainDuration { get; set; }
    [SceneData] public float ThunderDuration { get; set; }
    [SceneData] public float RainbowDuration { get; set; }

    [SceneData] public partial SceneObject? ThunderAudio { get; set; }

    public WeatherState State { get; private set; }

    /// <summary>The seconds since the weather last changed.</summary>
    public float Age { get; private set; }

    /// <summary>How much it rains, from 0 to 1. It takes seconds to come and to go.</summary>
    public float Rain { get; internal set; }

    bool IsRaining => State is WeatherState.Rain or WeatherState.Thunder;

    /// <summary>Leads the weather on when a cloud has been touched.</summary>
    public void Touch()
    {
        if (State == WeatherState.Clear || Age >= LeastDuration)
            Change(State == WeatherState.Rainbow ? WeatherState.Rain : State + 1);
    }

    public void Change(WeatherState state)
    {
        (State, Age) = (state, 0);
        if (state == WeatherState.Thunder)
            AudioUtil.PlayAudio(ThunderAudio);
        OnDidChange?.Invoke(state);
    }

    public override void UpdateDriver()
    {
        Age += Clock.Delta;
        if (Age > DurationOf(State))
            Change(State switch { WeatherState.Rainbow => WeatherState.Clear, _ => WeatherState.Rainbow });
        float goal = IsRaining ? 1 : 0;
        m_Speed = (m_Speed + (goal - Rain) * Response) * Damping;
        Rain = Math.Abs(goal - Rain) < Smallest ? goal : Math.Clamp(Rain + m_Speed, 0, 1);
    }

    protected override void Wake() => s_Instance.Register(this);
    protected override void Destroyed() => s_Instance.Leave(this);

    float DurationOf(WeatherState state) => state switch
    {
        WeatherState.Rain => RainDuration,
        WeatherState.Thunder => ThunderDuration,
        WeatherState.Rainbow => RainbowDuration,
        _ => float.PositiveInfinity,
    };
}
