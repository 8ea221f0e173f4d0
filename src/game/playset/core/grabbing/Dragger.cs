namespace DezoPlayset.Core;

/// <summary>Moves a held object after its finger: each step closes a part of the gap, so it follows softly.</summary>
public sealed partial class Dragger : Component
{
    /// <summary>The part of the gap that a step closes, from 0 to 1.</summary>
    [SceneData] public float Stiffness { get; set; }

    /// <summary>The part of the grab offset that is lost for each scene unit that the object moves: one that moves fast soon hangs by its own origin.</summary>
    [SceneData] public float GrabOffsetDecayRate { get; set; }

    public static Vector2 CalculateDragVelocity(object? item, float stiffness) => GrabbableUtil.GetGrabbable(item) is { } grabbable
        ? Math.Clamp(stiffness, 0, 1) * (grabbable.TouchPosition - grabbable.Position - grabbable.GrabOffset)
        : Vector2.Zero;

    public void ApplyDragger(object? item)
    {
        if (MoveableUtil.GetMoveable(item) is not { } moveable)
            return;
        moveable.Velocity = CalculateDragVelocity(item, Stiffness);
        moveable.ApplyVelocity();
    }

    public void DecayGrabOffset(object? item)
    {
        if (GrabbableUtil.GetGrabbable(item) is { } grabbable && MoveableUtil.GetMoveable(item) is { } moveable)
            grabbable.GrabOffset *= 1 - Math.Clamp(moveable.Velocity.Length() * GrabOffsetDecayRate, 0, 1);
    }
}
