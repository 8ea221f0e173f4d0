using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Rigs;
using DezoPlayset.Walking;

namespace Content.Crew;

/// <summary>Lets a body walk when it is pulled along: legs and arms swing against each other, in joints of their own above those in which they dangle, wave and sit.</summary>
sealed class Walk
{
    /// <summary>How far legs and arms swing to either side, in degrees. Seen from the front, legs that swing as far as arms would get in each other's way.</summary>
    const float LegDegrees = 14, ArmDegrees = 22;

    /// <summary>The ground that two steps cover.</summary>
    public const float Stride = 1.1f;

    readonly CompoundCycle m_Walk;

    public Walk(SceneObject body)
    {
        m_Walk = Author.Add<CompoundCycle>(Author.Object("walk", body));
        m_Walk.IsBlendEnabled = true;
        MotionBasedCycleDriver steps = Author.Add<MotionBasedCycleDriver>(m_Walk.SceneObject);
        steps.MotionSource = body.Find<Moveable>();
        steps.Cycle = m_Walk;
        steps.DistancePerCycle = Stride;
        MotionBasedBlendDriver begin = Author.Add<MotionBasedBlendDriver>(m_Walk.SceneObject);
        (begin.MotionSource, begin.Target) = (body.Find<Moveable>(), m_Walk);
    }

    /// <summary>Makes the joint in which a limb takes its steps.</summary>
    /// <param name="place">Where the joint is, seen from the object below which it is.</param>
    /// <param name="isLeg">Whether the limb is a leg, or else an arm.</param>
    /// <param name="start">Where in a round it begins, from 0 to 1.</param>
    public SceneObject AddJoint(string name, SceneObject below, Vector2 place, bool isLeg, float start)
    {
        float degrees = isLeg ? LegDegrees : ArmDegrees;
        SceneObject joint = Author.Object(name, below);
        joint.Transform.LocalPosition = place.AsVector3();
        RotationSpring spring = Springs.Swing(joint, -Vector2.UnitY, 0.4f, degrees * 1.5f);
        joint.Find<RotatingMotionReactor>()!.IsEnabled = false;
        joint.Find<PartDriver>()!.DriverPriority = 8;
        (spring.Stiffness, spring.Damping) = (0.12f, 0.4f);
        RotationCycle cycle = Author.Add<RotationCycle>(Author.Object(name, m_Walk.SceneObject));
        cycle.Spring = spring;
        cycle.Phase = start;
        cycle.Amplitude = degrees;
        cycle.IsBlendEnabled = true;
        return joint;
    }
}
