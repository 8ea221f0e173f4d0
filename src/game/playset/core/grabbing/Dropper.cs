namespace DezoPlayset.Core;

/// <summary>Lets an object fall.</summary>
public sealed partial class Dropper : Component
{
    /// <summary>What a step adds to the speed downwards.</summary>
    [SceneData] public float GravityStrength { get; set; }

    public Vector2 Gravity => new(0, -GravityStrength);

    public static void ApplyDropForce(object? item, Vector2 gravity)
    {
        if (MoveableUtil.GetMoveable(item) is { } moveable)
            moveable.Velocity += gravity;
    }

    public void ApplyDropper(object? item)
    {
        ApplyDropForce(item, Gravity);
        MoveableUtil.GetMoveable(item)?.ApplyVelocity();
    }
}
