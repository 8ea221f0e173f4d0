using DezoPlayset.Core;
using DezoUtils;

namespace DezoPlayset.Walking;

/// <summary>A movement that repeats itself, from 0 to 1.</summary>
public interface ICycle
{
    float Phase { get; set; }
}

/// <summary>Something that can be there more or less: from 0, at rest, to 1.</summary>
public interface IBlend
{
    float Blend { get; set; }
}

/// <summary>Puts a part into the pose that belongs to its phase, whenever that changes.</summary>
public abstract partial class Cycle : Component, ICycle, IBlend
{
    [SceneData] float m_Phase;
    [SceneData] float m_Blend;

    /// <summary>How far the round has come, from 0 to 1. Any number can be set; the fraction counts.</summary>
    public float Phase
    {
        get => m_Phase;
        set
        {
            float step = value - m_Phase, fraction = value - MathF.Floor(value);
            m_Phase = fraction < 1 ? fraction : 0;
            ApplyPhase(step);
        }
    }

    /// <summary>Whether the movement can be blended in and out. Without it the movement is always there as a whole.</summary>
    [SceneData] public bool IsBlendEnabled { get; set; }

    public float Blend
    {
        get => IsBlendEnabled ? m_Blend : 1;
        set
        {
            m_Blend = Math.Clamp(value, 0, 1);
            ApplyBlend();
        }
    }

    /// <param name="step">How far the phase has moved, which can be more than a round.</param>
    protected abstract void ApplyPhase(float step);

    protected virtual void ApplyBlend() => ApplyPhase(0);

    /// <summary>Where the movement is between -1 and 1, blended from where it rests.</summary>
    protected float Swing(float offset) =>
        float.Lerp(MathF.Sin(MathF.Tau * offset), MathF.Sin(MathF.Tau * (offset + m_Phase)), Blend);
}

/// <summary>Bobs a body along the y axis of this object.</summary>
public sealed partial class PositionCycle : Cycle
{
    [SceneData] public partial Moveable? Moveable { get; set; }
    [SceneData] public float PhaseOffset { get; set; }
    [SceneData] public float Amplitude { get; set; }

    protected override void ApplyPhase(float step)
    {
        if (Moveable is not { } body)
            return;
        float x = Transform.ToLocalPoint(body.Position.AsVector3()).X;
        Rigs.PartAnchor.Follow(body, Transform.ToScenePoint(new(x, Amplitude * Swing(PhaseOffset), 0)).AsVector2(), 1);
    }
}

/// <summary>Swings a body from side to side of where this object points, by moving the angle at which its spring rests.</summary>
public sealed partial class RotationCycle : Cycle
{
    [SceneData] public partial RotationSpring? Spring { get; set; }
    [SceneData] public float PhaseOffset { get; set; }

    /// <summary>How far the spring rests to each side, in degrees.</summary>
    [SceneData] public float Amplitude { get; set; }

    public float Orientation => Transform.Angles.Z;

    protected override void ApplyPhase(float step)
    {
        if (Spring is not { } spring)
            return;
        // Most springs count from the parent of their body: whoever is turned as a whole isn't bent as well.
        float from = spring.GlobalRestAngle ? 0 : spring.Rotatable?.Transform.Parent?.Angles.Z ?? 0;
        spring.RestAngle = MathUtil.WrappedAngle(Orientation - from + Amplitude * Swing(PhaseOffset));
    }
}

/// <summary>Makes a body longer and shorter, by moving the length at which its spring rests.</summary>
public sealed partial class StretchCycle : Cycle
{
    [SceneData] public partial StretchSpring? Spring { get; set; }
    [SceneData] public float Amplitude { get; set; }

    /// <summary>How far the body is stretched in the middle of the movement, in scene units.</summary>
    [SceneData] public float Offset { get; set; }

    protected override void ApplyPhase(float step) => Spring?.RestOffset = Offset + Amplitude * Swing(0);
}

/// <summary>Moves a foot round an ellipse about this object.</summary>
public sealed partial class IKLegCycle : Cycle
{
    [SceneData] public partial IKLeg? Leg { get; set; }

    /// <summary>The angle at which a round begins, in degrees; -90 is the bottom.</summary>
    [SceneData] public float StartAngle { get; set; } = -90;

    /// <summary>Half the width and half the height of the ellipse, seen from this object.</summary>
    [SceneData] public Vector2 Amplitude { get; set; }

    /// <summary>The place of the foot at a phase, in the scene.</summary>
    public Vector3 Evaluate(float phase)
    {
        (float sin, float cos) = MathF.SinCos((phase * 360 + StartAngle) * Angles.ToRadians);
        return Transform.ToScenePoint(new(Amplitude.X * cos, Amplitude.Y * sin, 0));
    }

    protected override void Reset() => Amplitude = new(0.5f, 0.5f);

    protected override void ApplyPhase(float step) =>
        Leg?.EndPoint = Vector3.Lerp(Evaluate(0), Evaluate(Phase), Blend).AsVector2();
}
