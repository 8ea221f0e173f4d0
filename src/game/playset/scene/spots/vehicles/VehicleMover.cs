using DezoPlayset.Core;

namespace DezoPlayset.Spots.Vehicles;

/// <summary>The chassis of a vehicle. It rolls to and fro between the ends of its track, and slows down before it comes to one.</summary>
public sealed partial class VehicleMover : Component, IRide
{
    /// <summary>The part of the way to an end that a step can cover.</summary>
    const float Approach = 0.2f;

    /// <summary>The speed below which nobody in the vehicle notices that it rolls, in scene units a step.</summary>
    const float Slowest = 0.005f;

    [SceneData] public float Mass { get; set => field = Math.Max(IMass.Smallest, value); } = 1;

    /// <summary>The part of the speed that is lost in each step.</summary>
    [SceneData] public float Friction { get; set; }

    /// <summary>The wheels, which turn about their middles; the end point of each lies on its rim.</summary>
    [SceneData] public Rotatable?[] Wheels { get; set; } = [];

    // Seen from the parent.

    [SceneData] public float LeftBound { get; set; }
    [SceneData] public float RightBound { get; set; }

    [Find] public partial Moveable? Moveable { get; }

    public Vector2 Position => Moveable?.Position ?? default;

    public float WentAt { get; private set; } = float.NegativeInfinity;

    /// <summary>The velocity of the vehicle. What would carry it past an end is cut when it is set.</summary>
    public Vector2 Velocity
    {
        get => Moveable?.Velocity ?? default;
        set => Moveable?.Velocity = BoundVelocity(value);
    }

    /// <summary>Rolls the vehicle one step on.</summary>
    public void UpdateMover()
    {
        if (Moveable is not { } moveable)
            return;
        Velocity *= 1 - Friction;
        moveable.ApplyVelocity();
        if (Math.Abs(Velocity.X) > Slowest)
            WentAt = Clock.Now;
        foreach (Rotatable? wheel in Wheels)
        {
            if (!wheel.Exists() || wheel.Length is not (> 0 and float radius))
                continue;
            wheel.AngularVelocity = -Velocity.X / radius;
            wheel.ApplyVelocity();
        }
    }

    public void ApplyForce(Vector2 force) => Velocity += force / Mass;

    public Vector2 BoundVelocity(Vector2 velocity)
    {
        float x = Moveable?.LocalPosition.X ?? 0;
        return new(Math.Clamp(velocity.X, -Approach * Math.Max(0, x - LeftBound), Approach * Math.Max(0, RightBound - x)), 0);
    }
}
