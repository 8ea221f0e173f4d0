using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using Spots = DezoPlayset.Spots;

namespace Content.Meadow;

/// <summary>The see-saw: toys stand on the plank, wherever it is, and tip it.</summary>
static class SeeSaw
{
    /// <returns>The floor of its plank.</returns>
    public static Socket AddTo(MeadowKit kit)
    {
        Site site = new(kit, "see-saw");
        site.Draw("see-saw");
        SceneObject plank = kit.Scenery["see-saw-plank"];
        Socket seats = kit.Stage.AddFloor("see-saw", kit.Stage.AddLayer("see-saw seats"), new(-1.63f, -0.17f), new(0, 0.08f), new(1.63f, 0.33f));
        Vector3 joint = plank.Transform.Position;
        seats.Transform.Position = joint with { Z = seats.Transform.Position.Z };
        FloorPath floor = seats.FindBelow<FloorPath>()!;
        // As far as an end comes up while somebody is held there who had kept it down.
        floor.Thickness = 0.5f;
        floor.IsNarrow = true;
        PartDock dock = Author.Add<PartDock>(plank);
        plank.Find<PartDriver>()!.Dock = dock;
        Author.Add<AlignWithDock>(floor.SceneObject).Dock = dock;
        Spots.SeeSaw balance = Author.Add<Spots.SeeSaw>(seats.SceneObject);
        balance.Spring = plank.Find<RotationSpring>();
        balance.LeftAngle = 0;
        balance.RightAngle = -18;
        balance.FullLoad = 0.25f;
        balance.Lever = 0.1f;
        balance.Reach = 1.5f;
        // Two show their whole faces, and three small ones still have room on one side.
        MakeRoom room = seats.Find<MakeRoom>()!;
        (room.Side, room.Distance) = (1.63f, 0.95f);
        return seats;
    }
}
