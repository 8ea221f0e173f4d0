using DezoPlayset.Core;

namespace DezoPlayset.Rotation;

/// <summary>Lets a body turn away from this object, softly.</summary>
public sealed partial class RotationSpringTarget : Component
{
    [SceneData] public partial Rotatable? Rotatable { get; set; }
    [SceneData] public float Stiffness { get; set; }
    [SceneData] public float Damping { get; set; }

    /// <summary>Lets the body turn for one step.</summary>
    public void UpdateTarget()
    {
        if (Rotatable is not { } body)
            return;
        Vector2 way = body.Position - Transform.Position.AsVector2();
        RotationSpring.ApplyDamping(body, Damping);
        RotationSpring.ApplySpringForce(body, Stiffness, MathF.Atan2(way.Y, way.X) * Angles.ToDegrees, isGlobal: false);
        body.ApplyVelocity();
    }
}
