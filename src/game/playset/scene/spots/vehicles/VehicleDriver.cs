using DezoPlayset.Sockets;

namespace DezoPlayset.Spots.Vehicles;

/// <summary>
/// Steps a vehicle: first whoever pulls it, then its chassis, its pipe, and its body under the weight of what it carries. What
/// snaps onto it gives it a push.
/// </summary>
public sealed partial class VehicleDriver : SpotDriver
{
    [SceneData, Find] public partial VehicleDragger? Dragger { get; set; }
    [SceneData, Find] public partial VehicleMover? Mover { get; set; }
    [SceneData, FindBelow] public partial VehicleSuspension? Suspension { get; set; }
    [SceneData, FindBelow] public partial SnappingForce? SnappingForce { get; set; }
    [SceneData] public partial VehiclePipeDriver? Pipe { get; set; }

    public override void UpdateDriver()
    {
        Dragger?.UpdateDragger();
        Mover?.UpdateMover();
        Pipe?.UpdatePipe(Mover?.Velocity ?? default);
        if (Suspension is not { } suspension)
            return;
        for (int i = 0; i < SnappingForce?.Sockets.Count; i++)
            suspension.ApplyForce(SnappingForce.Sockets[i].NestedChildMass * suspension.Gravity);
        suspension.UpdateSuspension();
    }

    [ListensTo(nameof(SnappingForce))]
    void OnForceAt(Vector2 force, Vector2 point)
    {
        Mover?.ApplyForce(force);
        Suspension?.ApplyForce(force);
    }
}
