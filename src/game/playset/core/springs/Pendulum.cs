namespace DezoPlayset.Core;

/// <summary>Lets a body swing under its own weight.</summary>
public sealed partial class Pendulum : Component
{
    [SceneData, FindAbove] public partial Rotatable? Rotatable { get; set; }

    [SceneData] public float GravityStrength { get; set; }
    [SceneData] public float Damping { get; set; }

    public Vector2 Gravity => new(0, -GravityStrength);

    /// <summary>Lets the body swing for one step.</summary>
    public void ApplyPendulum()
    {
        ApplyDamping(Rotatable, Damping);
        ApplyGravity(Rotatable, Gravity);
        Rotatable?.ApplyVelocity();
    }

    public static void ApplyDamping(Rotatable? body, float damping) => RotationSpring.ApplyDamping(body, damping);

    public static void ApplyGravity(Rotatable? body, Vector2 gravity) => body.OrNull()?.LinearVelocity += gravity;

    /// <summary>Returns the energy of the height above the lowest point together with that of the motion.</summary>
    public static float CalculateEnergy(Vector2 gravity, Vector2 endPoint, Vector2 linearVelocity) =>
        gravity.Length() * (endPoint.Length() + endPoint.Y) + linearVelocity.LengthSquared() / 2;
}
