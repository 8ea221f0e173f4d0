namespace DezoPlayset.Core;

/// <summary>Brings a body back to its size. Pushes from outside can't change the size by more than its limit.</summary>
public abstract partial class ElasticSpring : Component, IForceable
{
    [SceneData] public float Stiffness { get; set; }

    /// <summary>The part of the velocity that is lost in each step.</summary>
    [SceneData] public float Damping { get; set; }

    /// <summary>How much longer than its own size the body is at rest, in scene units.</summary>
    [SceneData] public float RestOffset { get; set; }

    internal abstract ElasticBody? Body { get; }

    /// <summary>How far pushes can change the length of the body, in scene units; 0 is no limit.</summary>
    internal abstract float Limit { get; }

    /// <summary>The energy that the spring holds when it stands still at its limit.</summary>
    public float EnergyLimit => CalculateEnergy(Limit, 0, Stiffness);

    /// <summary>Lets the spring change the size of the body for one step.</summary>
    public void ApplySpring()
    {
        if (Body is not { } body)
            return;
        ApplyDamping(body, Damping);
        ApplySpringForce(body, Stiffness, RestOffset);
        body.ApplyVelocity();
    }

    public void ApplyForce(Vector2 force)
    {
        Body?.ApplyForce(force);
        ApplyEnergyLimit();
    }

    public void ApplyEnergyLimit()
    {
        if (EnergyLimit is > 0 and float limit)
            ApplySpringLimit(Body, Stiffness, RestOffset, limit);
    }

    public static void ApplyDamping(ElasticBody? body, float damping) => body.OrNull()?.DistanceVelocity *= 1 - Math.Clamp(damping, 0, 1);

    public static void ApplySpringForce(ElasticBody? body, float stiffness, float restOffset)
    {
        if (body.Exists())
            body.DistanceVelocity -= stiffness * (body.Distance - restOffset) / body.Mass;
    }

    public static void ApplySpringLimit(ElasticBody? body, float stiffness, float restOffset, float energyLimit)
    {
        if (!body.Exists())
            return;
        float energy = CalculateEnergy(body.Distance - restOffset, body.DistanceVelocity, stiffness);
        if (energyLimit < energy)
            body.DistanceVelocity *= MathF.Sqrt(energyLimit / energy);
    }

    public static float CalculateEnergy(float displacement, float velocity, float stiffness) =>
        (velocity * velocity + stiffness * displacement * displacement) / 2;
}

public sealed partial class StretchSpring : ElasticSpring
{
    public StretchSpring() => (Stiffness, Damping) = (0.1f, 0.2f);

    [SceneData, FindAbove] public partial Stretchable? Stretchable { get; set; }
    [SceneData] public float StretchLimit { get; set; }

    internal override ElasticBody? Body => Stretchable;
    internal override float Limit => StretchLimit;
}

public sealed partial class ScaleSpring : ElasticSpring
{
    [SceneData, FindAbove] public partial Scaleable? Scaleable { get; set; }
    [SceneData] public float ScaleLimit { get; set; }

    internal override ElasticBody? Body => Scaleable;
    internal override float Limit => ScaleLimit;
}

/// <summary>Keeps a spring from ever coming to rest: it is only damped while it has more energy than <see cref="MinEnergy"/>.</summary>
public sealed partial class MinStretchSpringEnergy : Component
{
    [SceneData] public partial StretchSpring? Spring { get; set; }
    [SceneData] public float MinEnergy { get; set; }

    /// <summary>The damping of the spring while it has enough energy, in place of the spring's own.</summary>
    [SceneData] public float Damping { get; set; }

    Stretchable? Body => Spring?.Stretchable;

    public float Energy => Spring is { Stretchable: { } body } spring
        ? ElasticSpring.CalculateEnergy(body.StretchDistance - spring.RestOffset, body.DistanceVelocity, spring.Stiffness)
        : 0;

    public bool IsAboveMinEnergy => Body is null || Energy > MinEnergy;

    /// <summary>Gives the spring the energy that it lacks, by a push downwards: a body that lies on its side gets nothing.</summary>
    public void AddMinEnergy() =>
        Spring?.Stretchable?.ApplyForce(MathF.Sqrt(2 * Math.Max(0, MinEnergy - Energy)) * -Vector2.UnitY);

    protected override void Enabled() => AddMinEnergy();

    [ListensTo(nameof(Body))]
    void OnDidStretch(Stretchable body) => Spring?.Damping = IsAboveMinEnergy ? Damping : 0;
}
