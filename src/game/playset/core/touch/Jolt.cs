namespace DezoPlayset.Core;

/// <summary>Passes a push on to everything that is loose on the body beside it, as if the body had been knocked.</summary>
public sealed partial class Jolt : Component, IForceable
{
    [Find] partial Moveable? Moveable { get; }

    public void ApplyForce(Vector2 force) => Moveable.TriggerAccelerationEvent(Moveable, -force);
}
