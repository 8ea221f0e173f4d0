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

    /// <summary>How many seconds one place feels a breath of wind, and how often that flutters meanwhile.</summary>
    const float Length = 2.2f, Flutter = 3;

    BendsInWind[]? m_Plants;
    int m_Breaths;

    /// <summary>How far the wind has come, and where the first and the last plant stand: the x of each, seen from this object, which the view moves along.</summary>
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

    /// <summary>How strong the wind is at an x seen from this object, from 0 to 1.</summary>
    float StrengthAt(float x)
    {
        float part = (m_Front - x) / (Speed * Length);
        return part is > 0 and < 1 ? MathF.Sin(part * MathF.PI) * (0.8f + 0.2f * MathF.Cos(part * Flutter * MathF.Tau)) : 0;
    }

    /// <summary>Lets all plants stand still until the next breath of wind, which begins as far to the left as it takes to come.</summary>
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
