using DezoPlayset.Core;
using DezoPlayset.Parallax;
using DezoPlayset.Rigs.Bird;

namespace DezoPlayset.Rigs;

/// <summary>Throws up its arms, or beats its wings, while the ride is fast. It is on only while its character rides something.</summary>
public sealed partial class RaiseArmsWhenFast : RigPart
{
    // The speed from which on the arms go up, and the one at which they are all the way up, in scene units a step.

    const float Slow = 0.05f, Fast = 0.12f;

    /// <summary>The part of the way that the arms go in a step.</summary>
    const float Up = 0.2f, Down = 0.05f;

    Vector2? m_Place;
    float m_Amount;
    float[] m_RestAngles = [];

    [SceneData] public RotationSpring?[] Arms { get; set; } = [];

    /// <summary>How far each of the arms goes up, in degrees.</summary>
    [SceneData] public float[] Angles { get; set; } = [];
    [SceneData] public BirdWingFlapper?[] Wings { get; set; } = [];

    /// <summary>The scenery, from which the speed is seen: when the view moves it, that is no ride.</summary>
    [FindAbove] partial ParallaxProjector? Scenery { get; }

    /// <summary>The body whose speed counts. What is seen of it still glides to the seat when the body has long arrived.</summary>
    [FindAbove] partial Moveable? Body { get; }

    public override void UpdateDriver()
    {
        Vector3 scene = (Body?.Transform ?? Transform).Position;
        Vector2 place = (Scenery?.Transform.ToLocalPoint(scene) ?? scene).AsVector2();
        float speed = Vector2.Distance(place, m_Place ?? place), target = Math.Clamp((speed - Slow) / (Fast - Slow), 0, 1);
        m_Place = place;
        if (target == 0 && m_Amount == 0)
            return;
        m_Amount += (target - m_Amount) * (target > m_Amount ? Up : Down);
        Raise(m_Amount < 0.01f ? m_Amount = 0 : m_Amount);
    }

    protected override void Enabled()
    {
        m_RestAngles = [.. Arms.Select(static arm => arm.OrNull()?.RestAngle ?? 0)];
        (m_Place, m_Amount) = (null, 0);
        base.Enabled();
    }

    protected override void Disabled()
    {
        base.Disabled();
        // The wings know themselves what to do in the air.
        RaiseArms(0);
    }

    void Raise(float amount)
    {
        RaiseArms(amount);
        foreach (BirdWingFlapper? wing in Wings)
            wing.OrNull()?.TargetAmount = amount;
    }

    void RaiseArms(float amount)
    {
        for (int i = 0; i < Math.Min(Arms.Length, Angles.Length); i++)
            Arms[i].OrNull()?.RestAngle = m_RestAngles[i] + amount * Angles[i];
    }
}
