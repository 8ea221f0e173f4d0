using DezoPlayset.Core;

namespace DezoPlayset.Spots.Vehicles;

/// <summary>
/// The body of a vehicle on its springs: it rests at its own origin, sinks under what it carries, and bounces between two limits.
/// </summary>
public sealed partial class VehicleSuspension : Component
{
    // The highest and the lowest place, seen from the chassis.

    [SceneData] public float UpperLimit { get; set; }
    [SceneData] public float LowerLimit { get; set; }

    [SceneData] public float Mass { get; set => field = Math.Max(IMass.Smallest, value); } = 1;
    [SceneData] public float Stiffness { get; set; }

    /// <summary>The part of the speed that is lost in each step.</summary>
    [SceneData] public float Damping { get; set; }

    /// <summary>What each unit of mass weighs.</summary>
    [SceneData] internal float m_Gravity;

    /// <summary>The anchor of what hops on the pipe, which pushes the body when it comes down.</summary>
    [SceneData] public partial VehiclePipeSocketAnchor? PipeAnchor { get; set; }

    /// <summary>The part of the speed of what comes down on the pipe that the body feels.</summary>
    [SceneData] public float Recoil { get; set; }

    [Find] public partial Moveable? Body { get; }

    public Vector2 Gravity => new(0, -m_Gravity);

    /// <summary>All that pushes it in the next step.</summary>
    public Vector2 ExternalForce { get; private set; }

    /// <summary>Pushes the body in the next step, but only up or down.</summary>
    public void ApplyForce(Vector2 force) => ExternalForce += force with { X = 0 };

    /// <summary>Moves the body on its springs for one step.</summary>
    public void UpdateSuspension()
    {
        if (Body is not { } body)
            return;
        Vector2 place = body.LocalPosition, next = place + (1 - Damping) * body.LocalVelocity + (ExternalForce - Stiffness * place) / Mass;
        next.Y = Math.Min(UpperLimit, Math.Max(LowerLimit, next.Y));
        body.LocalVelocity = next - place;
        body.ApplyVelocity();
        ExternalForce = Vector2.Zero;
    }

    [ListensTo(nameof(PipeAnchor))]
    void OnDidApplyAnchor(VehiclePipeSocketAnchor anchor) => ApplyForce(-Recoil * (anchor.Moveable?.Velocity ?? default));
}
