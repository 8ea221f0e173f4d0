using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Vehicles;

namespace Content.Playset;

/// <summary>What can be pulled along: a chassis on its track, and on it a body on springs, which carries others.</summary>
static class Vehicles
{
    /// <summary>Lets an object be pulled to and fro.</summary>
    /// <param name="track">How far it can go to the left and to the right, from where it stands.</param>
    public static VehicleDriver Add(SceneObject chassis, (float Left, float Right) track)
    {
        Moveable moveable = Author.Add<Moveable>(chassis);
        Author.Add<Grabbable>(chassis);
        VehicleMover mover = Author.Add<VehicleMover>(chassis);
        float x = chassis.Transform.LocalPosition.X;
        mover.Mass = 8;
        mover.Friction = 0.05f;
        mover.LeftBound = x + track.Left;
        mover.RightBound = x + track.Right;
        VehicleDragger dragger = Author.Add<VehicleDragger>(chassis);
        (dragger.Response, dragger.PanTargets) = (0.12f, [moveable]);
        // Farther than a place catches what is let go, or they would be back at once.
        dragger.ReachAtEnd = 1;
        // As large as the parts that will be drawn on it.
        SocketBlocker blocker = Author.Add<SocketBlocker>(chassis);
        blocker.AllowsEating = true;
        blocker.IsPassing = true;
        blocker.CountsRiders = true;
        Author.Add<HideNobody>(chassis);
        return Author.Add<VehicleDriver>(chassis);
    }

    /// <summary>Adds what sways on the chassis, and sinks under its load.</summary>
    /// <param name="handle">Where a finger finds it, however far it has sunk.</param>
    public static SceneObject AddBody(PlaysetStage stage, SceneObject chassis, in Rect handle)
    {
        SceneObject body = PlaysetStage.AddLayer("body", chassis);
        Author.Add<Moveable>(body);
        stage.AddHandle(body, handle.Center, handle.Size / 2, chassis.Find<Grabbable>());
        VehicleSuspension suspension = Author.Add<VehicleSuspension>(body);
        suspension.UpperLimit = 0.08f;
        suspension.LowerLimit = -0.07f;
        suspension.Mass = 1;
        suspension.Stiffness = 0.06f;
        suspension.Damping = 0.15f;
        suspension.m_Gravity = 0.0008f;
        Author.Add<SnappingForce>(body).ForceClamp = 0.04f;
        return body;
    }

    /// <summary>Adds a seat in a vehicle: all that is seen of whoever sits there is what looks out.</summary>
    public static Socket AddSeat(SceneObject body, Vector2 place)
    {
        Socket seat = AddPlace(body, place);
        seat.Find<SocketSnapper>()!.Rim = 0.85f;
        Author.Add<LockAttachedLegs>(seat.SceneObject).HideLegsToo = true;
        return seat;
    }

    /// <summary>Adds a place on a vehicle. Whoever is there drives when a finger pulls sideways, and comes out when it pulls up, or on at the end of the track.</summary>
    public static Socket AddPlace(SceneObject body, Vector2 place, bool isSeat = true)
    {
        SceneObject seat = PlaysetStage.AddLayer("seat", body, place);
        Socket socket = isSeat ? Stacks.AddSeat(seat) : Stacks.AddPlace(seat);
        DetachOnPluck pluck = Author.Add<DetachOnPluck>(seat);
        pluck.IsDirectional = true;
        pluck.Direction = 90;
        pluck.Distance = 0.6f;
        // Food comes out wherever it is pulled: whoever sits beside it may want it.
        Author.Add<DetachOnGrab>(seat).TakesOnlyFood = true;
        return socket;
    }

    public static void AddWheel(VehicleDriver vehicle, SceneObject wheel, float radius)
    {
        Rotatable turning = Author.Add<Rotatable>(wheel);
        turning.LocalEndPoint = new(0, radius);
        VehicleMover mover = vehicle.Find<VehicleMover>()!;
        mover.Wheels = [.. mover.Wheels, turning];
    }
}
