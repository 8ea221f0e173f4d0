namespace DezoPlayset.Core;

public interface IForceable
{
    /// <summary>Gives a push in the scene that lasts one step.</summary>
    void ApplyForce(Vector2 force);
}

public interface ITorqueable
{
    /// <summary>Gives a twist that lasts one step.</summary>
    void ApplyTorque(float torque);
}

/// <summary>Lets a body be pushed.</summary>
public sealed partial class MoveableForceApplier : Component, IForceable
{
    [SceneData] public partial Moveable? Moveable { get; set; }

    /// <summary>The mass of the body. Without any, forces do nothing.</summary>
    [SceneData] public float Mass { get; set; }

    public void ApplyForce(Vector2 force)
    {
        if (Mass > 0 && Moveable is { } moveable)
            moveable.Velocity += force / Mass;
    }
}

/// <summary>Passes pushes on to whatever the scene names, so that who pushes needn't know what is behind it.</summary>
public sealed partial class ForceRouting : Component, IForceable
{
    [SceneData] public partial IForceable? Target { get; set; }

    public void ApplyForce(Vector2 force) => Target?.ApplyForce(force);
}

/// <summary>Passes twists on to whatever the scene names, so that who twists needn't know what is behind it.</summary>
public sealed partial class TorqueRouting : Component, ITorqueable
{
    [SceneData] public partial ITorqueable? Target { get; set; }

    public void ApplyTorque(float torque) => Target?.ApplyTorque(torque);
}
