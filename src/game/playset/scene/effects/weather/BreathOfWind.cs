using DezoPlayset.Core;
using DezoPlayset.Spots;

namespace DezoPlayset.Effects.Weather;

/// <summary>
/// Now and then a breath of wind goes over the playset, from left to right. What grows there bends as it comes past, and swings
/// back; in between, nothing of it costs anything.
/// </summary>
public sealed partial class BreathOfWind : SpotDriver
{
    /// <summary>In scene units a second.</summary>
    const float Speed = 7;

    /// <summary>Seconds for which one place feels it, and how often it flutters meanwhile.</summary>
    const float Length = 2.2f, Flutter = 3;

    BendsInWind[]? m_Plants;
    int m_Breaths;

    /// <summary>How far it has come, and the way from the first plant to the last; all seen from this object, which the view moves along.</summary>
    float m_Front, m_Left, m_Right;

    /// <summary>The seconds between two breaths of wind, more or less.</summary>
    [SceneData] public float Calm { get; set; } = 8;

    public override void UpdateDriver()
    {
        if (m_Plants is null)
            Rest(m_Plants = FindAllBelow<BendsInWind>());
        m_Front += Speed * Clock.FixedDelta;
        if (m_Front < m_Left)
            return;
        if (m_Front > m_Right + Speed * Length)
        {
            Rest(m_Plants);
            return;
        }
        foreach (BendsInWind plant in m_Plants)
            plant.Bend(StrengthAt(PlaceOf(plant)));
    }

    float PlaceOf(BendsInWind plant) => plant.Transform.Position.X - Transform.Position.X;

    /// <summary>From 0 to 1.</summary>
    float StrengthAt(float x)
    {
        float part = (m_Front - x) / (Speed * Length);
        return part is > 0 and < 1 ? MathF.Sin(part * MathF.PI) * (0.8f + 0.2f * MathF.Cos(part * Flutter * MathF.Tau)) : 0;
    }

    /// <summary>The next one begins as far to the left as it takes to come.</summary>
    void Rest(BendsInWind[] plants)
    {
        (m_Left, m_Right) = (float.PositiveInfinity, float.NegativeInfinity);
        foreach (BendsInWind plant in plants)
        {
            plant.Bend(0);
            float x = PlaceOf(plant);
            (m_Left, m_Right) = (Math.Min(m_Left, x), Math.Max(m_Right, x));
        }
        m_Front = m_Left - Speed * Calm * (1 - 0.4f * MathF.Cos(2.4f * m_Breaths++));
    }
}

/// <summary>Lets the wind bend whatever turns on the spring beside it.</summary>
public sealed partial class BendsInWind : Component
{
    /// <summary>How far it bends in the strongest wind, in degrees.</summary>
    [SceneData] public float Most { get; set; }

    [Find] partial RotationSpring? Spring { get; }

    /// <param name="strength">From 0 to 1.</param>
    public void Bend(float strength) => Spring?.RestAngle = -Most * strength;
}
