using DezoPlayset.Audio;
using DezoPlayset.Effects.Color;
using DezoPlayset.Effects.Rain;
using DezoPlayset.Spots;

namespace DezoPlayset.Effects.Weather;

/// <summary>Changes something with the weather: it is one way in the dry, another in the rain, and in between while the weather changes.</summary>
public abstract class WeatherFollower : SpotDriver
{
    float m_Shown = -1;

    public override void UpdateDriver()
    {
        float rain = WeatherManager.Instance?.Rain ?? 0;
        if (rain == m_Shown && !IsStale)
            return;
        m_Shown = rain;
        Follow(rain);
    }

    /// <summary>Whether something else than the weather asks for a change, such as a new colour at another time of day.</summary>
    protected virtual bool IsStale => false;

    /// <param name="rain">From 0 to 1.</param>
    protected abstract void Follow(float rain);

    protected override void Enabled()
    {
        base.Enabled();
        m_Shown = -1;
    }
}

/// <summary>Gives everything below it a colour of rain, on top of that of the time of day.</summary>
public sealed partial class WeatherColorer : WeatherFollower
{
    Stagehand.Color m_Time;

    /// <summary>The colour with which all others are multiplied in the rain.</summary>
    [SceneData] public Stagehand.Color RainColor { get; set; }

    [FindOnce] public partial MaterialColorer? MaterialColorer { get; }
    [FindOnce] partial Tint? Tint { get; }

    protected override bool IsStale => m_Time != TimeColor;

    Stagehand.Color TimeColor => MaterialColorer?.Color ?? Stagehand.Color.White;

    protected override void Follow(float rain)
    {
        m_Time = TimeColor;
        Tint?.Color = m_Time * Stagehand.Color.Lerp(Stagehand.Color.White, RainColor, rain);
    }
}

/// <summary>Moves its object to another place when it rains, and back when it is dry again.</summary>
public sealed partial class WeatherMover : WeatherFollower
{
    /// <summary>Where it is in the dry, seen from its parent.</summary>
    [SceneData] public Vector2 DryPlace { get; set; }
    [SceneData] public Vector2 RainPlace { get; set; }

    protected override void Follow(float rain) =>
        Transform.LocalPosition = new(Vector2.Lerp(DryPlace, RainPlace, rain), Transform.LocalPosition.Z);
}

/// <summary>Makes a lasting sound louder or softer in the rain.</summary>
public sealed partial class WeatherVolume : WeatherFollower
{
    // Parts of the volume that it has at this time of day.
    [SceneData] public float DryLoudness { get; set; }
    [SceneData] public float RainLoudness { get; set; }

    [Find] partial MusicOnEnable? Music { get; }

    protected override void Enabled()
    {
        base.Enabled();
        Follow(0);
    }

    protected override void Follow(float rain) => Music?.Loudness = float.Lerp(DryLoudness, RainLoudness, rain);
}

/// <summary>Lets it rain as much as the weather says.</summary>
public sealed partial class WeatherRain : WeatherFollower
{
    [Find] partial RainDriver? Rain { get; }

    protected override void Follow(float rain) => Rain?.Strength = rain < 0.1f ? 0 : rain;
}
