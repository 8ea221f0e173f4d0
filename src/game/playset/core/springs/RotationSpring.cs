using DezoUtils;

namespace DezoPlayset.Core;

/// <summary>Turns a body back to where it rests. Pushes from outside can't swing it out further than its limit.</summary>
public sealed partial class RotationSpring : Component, IForceable, ITorqueable
{
    /// <summary>The smallest turn, in radians, and the lowest speed, in radians a step, that can be seen. Below both, the body rests.</summary>
    const float SmallestTurn = 1e-4f, SmallestSpeed = 1e-5f;

    /// <summary>How the body came to rest, and where it should. While both stay so, a step has nothing to do.</summary>
    (Quaternion Rotation, float RestAngle) m_Settled;

    [SceneData, FindAbove] public partial Rotatable? Rotatable { get; set; }

    [SceneData] public float Stiffness { get; set; } = 0.05f;

    /// <summary>The part of the velocity that is lost in each step.</summary>
    [SceneData] public float Damping { get; set; } = 0.2f;

    /// <summary>The angle at which the body rests, in degrees.</summary>
    [SceneData] public float RestAngle { get; set; }

    /// <summary>How far pushes can turn the body, in degrees; neither 0 nor a whole turn is a limit.</summary>
    [SceneData] public float RotationLimit { get; set; }

    /// <summary>Whether the rest angle is seen from the scene, however the parent turns.</summary>
    [SceneData] public bool GlobalRestAngle { get; set; }

    /// <summary>The energy that the spring holds when it stands still at its limit.</summary>
    public float EnergyLimit => Rotatable is { } body ? CalculateEnergy(CalculateDisplacement(RotationLimit, 0, body.Length), default, Stiffness) : 0;

    /// <summary>Lets the spring turn the body for one step.</summary>
    public void ApplySpring()
    {
        if (Rotatable is not { } body || body.AngularVelocity == 0 && m_Settled == (body.Transform.LocalRotation, RestAngle) && !GlobalRestAngle)
            return;
        ApplyDamping(body, Damping);
        ApplySpringForce(body, Stiffness, RestAngle, GlobalRestAngle);
        body.ApplyVelocity();
        if (Math.Abs(body.AngularVelocity) > SmallestSpeed || Math.Abs(CalculateDisplacement(body.Degrees, RestAngle, 1)) > SmallestTurn)
            return;
        body.AngularVelocity = 0;
        m_Settled = (body.Transform.LocalRotation, RestAngle);
    }

    /// <summary>Puts the body at rest at once.</summary>
    public void Settle()
    {
        if (Rotatable is not { } body)
            return;
        body.AngularVelocity = 0;
        if (GlobalRestAngle)
            body.GlobalDegrees = RestAngle;
        else
            body.Degrees = RestAngle;
    }

    public void ApplyForce(Vector2 force)
    {
        Rotatable?.ApplyForce(force);
        ApplyEnergyLimit();
    }

    public void ApplyTorque(float torque)
    {
        Rotatable?.ApplyTorque(torque);
        ApplyEnergyLimit();
    }

    /// <summary>
    /// Slows the body down if it would swing out beyond the limit. How long it is plays no part: that would count alike in what the spring
    /// holds and in what it can hold.
    /// </summary>
    public void ApplyEnergyLimit()
    {
        float limit = CalculateEnergy(CalculateDisplacement(RotationLimit, 0, 1), default, Stiffness);
        if (limit <= 0 || Rotatable is not { } body)
            return;
        float energy = CalculateEnergy(CalculateDisplacement(GlobalRestAngle ? body.GlobalDegrees : body.Degrees, RestAngle, 1), new(body.AngularVelocity, 0), Stiffness);
        if (limit < energy)
            body.AngularVelocity *= MathF.Sqrt(limit / energy);
    }

    public static void ApplyDamping(Rotatable? body, float damping) => body.OrNull()?.AngularVelocity *= 1 - Math.Clamp(damping, 0, 1);

    public static void ApplySpringForce(Rotatable? body, float stiffness, float restAngle, bool isGlobal)
    {
        if (!body.Exists())
            return;
        // The longer the body, the farther its end has to go, and the stronger it is pulled: the turn is the same.
        if (body.LocalEndPoint != Vector2.Zero)
            body.AngularVelocity -= CalculateDisplacement(isGlobal ? body.GlobalDegrees : body.Degrees, restAngle, 1) * stiffness / body.Mass;
        else
            body.AngularVelocity = 0;
    }

    public static void ApplyEnergyLimit(Rotatable? body, float stiffness, float restAngle, float energyLimit, bool isGlobal)
    {
        if (!body.Exists())
            return;
        Vector2 velocity = body.LinearVelocity;
        float energy = CalculateEnergy(DisplacementOf(body, restAngle, isGlobal), velocity, stiffness);
        if (energyLimit < energy)
            body.LinearVelocity = velocity * MathF.Sqrt(energyLimit / energy);
    }

    /// <summary>The way of the end point from where it rests, along its arc.</summary>
    public static float CalculateDisplacement(float angle, float restAngle, float radius) => MathUtil.WrappedAngle(angle - restAngle) * Angles.ToRadians * radius;

    public static float CalculateEnergy(float displacement, Vector2 velocity, float stiffness) =>
        (stiffness * displacement * displacement + velocity.LengthSquared()) / 2;

    static float DisplacementOf(Rotatable body, float restAngle, bool isGlobal) =>
        CalculateDisplacement(isGlobal ? body.GlobalDegrees : body.Degrees, restAngle, body.Length);
}

/// <summary>Keeps a spring from ever coming to rest: it is only damped while it has more energy than <see cref="MinEnergy"/>.</summary>
public sealed partial class MinRotationSpringEnergy : Component
{
    [SceneData] public partial RotationSpring? Spring { get; set; }
    [SceneData] public float MinEnergy { get; set; }

    /// <summary>The damping of the spring while it has enough energy, in place of the spring's own.</summary>
    [SceneData] public float Damping { get; set; }

    Rotatable? Body => Spring?.Rotatable;

    public float Energy => Spring is { Rotatable: { } body } spring
        ? RotationSpring.CalculateEnergy(RotationSpring.CalculateDisplacement(body.Degrees, spring.RestAngle, body.Length), body.LinearVelocity, spring.Stiffness)
        : 0;

    public bool IsAboveMinEnergy => Body is null || Energy > MinEnergy;

    public void AddMinEnergy()
    {
        if (Body is { Length: > 0 } body)
            body.AngularVelocity += MathF.Sqrt(2 * Math.Max(0, MinEnergy - Energy)) / body.Length / body.Mass;
    }

    protected override void Enabled() => AddMinEnergy();

    [ListensTo(nameof(Body))]
    void OnDidRotate(Rotatable body) => Spring?.Damping = IsAboveMinEnergy ? Damping : 0;
}
