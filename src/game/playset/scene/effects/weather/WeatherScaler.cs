using DezoPlayset.Audio;
using DezoPlayset.Effects.Scaling;
using DezoPlayset.Spots;

namespace DezoPlayset.Effects.Weather;

/// <summary>Lets things grow one after another when a weather comes, and shrink to nothing again when it is over: puddles, a rainbow.</summary>
public sealed partial class WeatherScaler : SpotDriver
{
    /// <summary>The size below which nobody sees a thing.</summary>
    const float Smallest = 0.005f;

    ScaleController[]? m_Parts;
    int m_Grown;

    // From the first to the last weather in which they are there.
    [SceneData] public WeatherState First { get; set; }
    [SceneData] public WeatherState Last { get; set; }

    /// <summary>How long the weather is there before the first thing begins to grow, in seconds.</summary>
    [SceneData] public float Delay { get; set; }
    [SceneData] public float Interval { get; set; }

    /// <summary>The sounds, one for each thing that grows; with fewer, the others come without a sound.</summary>
    [SceneData] public SceneObject?[] Audio { get; set; } = [];

    /// <summary>Whether the things come in the middle of what is seen, wherever the view is.</summary>
    [SceneData] public bool ComesIntoView { get; set; }

    /// <summary>The things that grow, which are those below it, as they were at the first look.</summary>
    public IReadOnlyList<ScaleController> Parts => m_Parts ??= FindAllBelow<ScaleController>();

    public override void UpdateDriver()
    {
        if (WeatherManager.Instance is not { } weather)
            return;
        bool isThere = weather.State >= First && weather.State <= Last;
        // Each waits for its turn, but all leave together.
        if (!isThere)
            m_Grown = 0;
        else if (m_Grown < Parts.Count && weather.Age > Delay + m_Grown * Interval)
            Grow();
        for (int i = 0; i < Parts.Count; i++)
        {
            if (Parts[i].OrNull() is not { } part)
                continue;
            part.Target = new(i < m_Grown ? 1 : 0);
            if (part.Current != part.Target || part.Velocity != Vector2.Zero)
                Step(part);
        }
    }

    void Grow()
    {
        if (m_Grown == 0 && ComesIntoView)
            Transform.Position = Transform.Position with { X = 0 };
        if (m_Grown < Audio.Length)
            AudioUtil.PlayAudio(Audio[m_Grown]);
        m_Grown++;
    }

    static void Step(ScaleController part)
    {
        part.UpdateController();
        // Springs overshoot, but nothing turns inside out.
        if (part.Target.X == 0 && part.Current.X < Smallest)
            (part.Current, part.Velocity) = (default, default);
    }
}
