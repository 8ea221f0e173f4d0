using DezoUtils;

namespace DezoPlayset.Core;

public interface IRotatable
{
    Rotatable? Rotatable { get; }
}

/// <summary>
/// A body that turns on its pivot. Its end point is where it feels forces: what pushes there turns it. Like all bodies it never
/// moves by itself; whoever drives it calls <see cref="ApplyVelocity"/> once in a step.
/// </summary>
public sealed partial class Rotatable : Component, IForceable, ITorqueable, IMass
{
    const float MIN_MASS = 0.1f;
    const float SmallestSquared = 1e-10f;

    [SceneData] float m_Mass = 1;
    [SceneData] Vector2 m_LocalEndPoint = Vector2.UnitY;
    Vector2 m_LocalRadialAxis;

    public event Action<Rotatable>? OnDidRotate;

    public float Mass { get => m_Mass; set => m_Mass = Math.Max(MIN_MASS, value); }

    /// <summary>How far the body turns in a step, in radians; at most half a turn.</summary>
    public float AngularVelocity { get; set => field = MathUtil.WrappedPeriodic(value, MathF.Tau); }

    /// <summary>The angle of the body seen from the parent, above -180 and up to 180.</summary>
    public float Degrees
    {
        get => MathUtil.WrappedAngle(Transform.LocalAngles.Z);
        set
        {
            Transform.LocalAngles = Transform.LocalAngles with { Z = value };
            OnDidRotate?.Invoke(this);
        }
    }

    /// <summary>The angle of the body seen from the scene, above -180 and up to 180.</summary>
    public float GlobalDegrees
    {
        get => MathUtil.WrappedAngle(Transform.Angles.Z);
        set
        {
            Transform.Angles = Transform.Angles with { Z = value };
            OnDidRotate?.Invoke(this);
        }
    }

    public float Radians { get => Degrees * Angles.ToRadians; set => Degrees = value * Angles.ToDegrees; }

    public Quaternion Rotation { get => Angles.ToRotation(0, 0, Degrees); set => Transform.Rotation = value; }

    /// <summary>The pivot of the body, in the scene.</summary>
    public Vector2 Position => Transform.Position.AsVector2();

    public Vector2 EndPoint => Position + RadialVector;

    /// <summary>The way from the pivot to the end point, seen from the body.</summary>
    public Vector2 LocalEndPoint
    {
        get => m_LocalEndPoint;
        set
        {
            if (Vector2.DistanceSquared(value, m_LocalEndPoint) < SmallestSquared)
                return;
            (m_LocalEndPoint, m_LocalRadialAxis) = (value, default);
        }
    }

    public Vector2 LocalRadialVector => m_LocalEndPoint;

    /// <summary>The direction in which the end point lies, seen from the body. It is kept when the length is set to 0.</summary>
    public Vector2 LocalRadialAxis
    {
        get
        {
            if (m_LocalRadialAxis == Vector2.Zero && m_LocalEndPoint != Vector2.Zero)
                m_LocalRadialAxis = Vector2.Normalize(m_LocalEndPoint);
            return m_LocalRadialAxis;
        }
    }

    /// <summary>The way from the pivot to the end point, seen from the scene.</summary>
    public Vector2 RadialVector => Transform.ToSceneVector(m_LocalEndPoint.AsVector3()).AsVector2();

    public float LocalLength { get => m_LocalEndPoint.Length(); set => m_LocalEndPoint = value * LocalRadialAxis; }

    /// <summary>
    /// The distance from the pivot to the end point, seen from the scene. A body that is scaled to nothing there keeps its end point.
    /// </summary>
    public float Length
    {
        get => Transform.ToSceneVector(m_LocalEndPoint.AsVector3()).Length();
        set
        {
            if (Transform.ToSceneVector(LocalRadialAxis.AsVector3()).Length() is > 0 and float unit)
                LocalLength = value / unit;
        }
    }

    /// <summary>How far the end point moves in a step, and in which direction.</summary>
    public Vector2 LinearVelocity
    {
        get => CalculateLinearVelocity(RadialVector, AngularVelocity);
        set => AngularVelocity = CalculateAngularVelocity(RadialVector, value);
    }

    public static Vector2 CalculateTangentVector(Vector2 radial) => new(-radial.Y, radial.X);

    public static Vector2 CalculateLinearVelocity(Vector2 radial, float angularVelocity) => angularVelocity * CalculateTangentVector(radial);

    public static float CalculateAngularVelocity(Vector2 radial, Vector2 linearVelocity) =>
        radial == Vector2.Zero ? 0 : (radial.X * linearVelocity.Y - radial.Y * linearVelocity.X) / radial.LengthSquared();

    public void ApplyTorque(float torque) => AngularVelocity += torque / m_Mass;

    public void ApplyForce(Vector2 force) => AngularVelocity += CalculateAngularVelocity(RadialVector, force / m_Mass);

    /// <summary>Turns the body by one step.</summary>
    public void ApplyVelocity() => Radians += AngularVelocity;
}

public static class RotatableUtil
{
    public static Rotatable? GetRotatable(object? item) => (item.OrNull() as IRotatable)?.Rotatable.OrNull();
}
