using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Vehicles;
using Packer.Art;

namespace Content.Meadow;

/// <summary>The car. It has two seats, and a pipe that puffs on the way through the whole meadow. What lies on the pipe hops at every puff.</summary>
static class Car
{
    /// <returns>The seat in the back.</returns>
    public static Socket AddTo(MeadowKit kit)
    {
        Site site = new(kit, "car");
        SceneObject car = site.AddLayer("car", 186, 768);
        ArtPart drawn = kit.Life("car");
        VehicleDriver vehicle = Vehicles.Add(car, (0, 32.4f));
        site.Draw(car, drawn, "car-shadow");

        SceneObject body = Vehicles.AddBody(kit.Stage, car, new(-1.8f, 0, 3.6f, 1.2f));
        site.Draw(body, drawn, "car-back");
        Socket back = Vehicles.AddSeat(body, new(-0.68f, 0.44f)), front = Vehicles.AddSeat(body, new(0.36f, 0.44f));
        foreach (Socket seat in (Socket[])[back, front])
        {
            seat.Scale = 0.85f;
            // Down to the floor of the car, or knees and hems would be seen over its side.
            seat.Find<SocketSnapper>()!.SeatDepth = 0.16f;
        }
        site.Draw(body, drawn, "car-steering-wheel");
        vehicle.Pipe = AddPipe(kit, site, body, drawn);
        SceneObject doors = site.Draw(body, drawn["car-body"]);
        // Whoever sits behind the doors can't be seen there: a finger on them means the car. The doors themselves answer it.
        kit.Stage.AddHandle(Author.Object("handle", doors), new(0, 0.39f), new(1.7f, 0.39f), car.Find<Grabbable>());
        foreach (string name in (string[])["car-wheel-left", "car-wheel-right"])
            Vehicles.AddWheel(vehicle, site.Draw(car, drawn[name]), 0.34f);
        Springs.Give(car, 1.2f);
        kit.Sounds.Rolling("engine-putt", car.Find<Moveable>()!);
        return back;
    }

    static VehiclePipeDriver AddPipe(MeadowKit kit, Site site, SceneObject body, ArtPart car)
    {
        const float Height = 0.61f;
        SceneObject pipe = site.Draw(body, car["car-pipe"]);
        Springs.Squash(pipe, Height).Damping = 0.15f;
        PartDriver driver = pipe.Find<PartDriver>()!;
        driver.PartDock = Author.Add<PartDock>(pipe);
        VehiclePipeDriver puffs = Author.Add<VehiclePipeDriver>(pipe);
        puffs.Freq = 0.9f;
        puffs.WindupDist = 0.2f;
        puffs.Smoke = AddSmoke(kit, pipe, Height);

        SceneObject top = PlaysetStage.AddLayer("pipe top", body);
        top.Transform.LocalPosition = pipe.Transform.LocalPosition + new Vector3(0, Height - 0.04f, top.Transform.LocalPosition.Z);
        Author.Add<Moveable>(top);
        VehiclePipeSocketAnchor anchor = Author.Add<VehiclePipeSocketAnchor>(top);
        (anchor.Dock, anchor.m_Gravity) = (driver.PartDock, 0.006f);
        Stacks.AddPlace(top);
        Author.Add<DetachOnGrab>(top);
        VehicleSuspension suspension = body.Find<VehicleSuspension>()!;
        (suspension.PipeAnchor, suspension.Recoil) = (anchor, 0.02f);
        return puffs;
    }

    /// <summary>Adds the smoke of the pipe. It stays in the air when the car drives on.</summary>
    static ParticleSystem AddSmoke(MeadowKit kit, SceneObject pipe, float height)
    {
        SceneObject smoke = Author.Object("smoke", pipe);
        smoke.Transform.LocalPosition = new(0, height, 0);
        ParticleSystem system = Particles.AddBurst(kit.Bench, smoke, 2, "meadow-life/car-puff-0", "meadow-life/car-puff-1").In(kit.Stage.Scenery);
        system.Life = new(0.9f, 1.5f);
        system.StartSpeed = new(0.8f, 1.3f);
        system.Spread = 30;
        system.Size = new(0.8f, 1.3f);
        system.SizeOverLife = new(new(0, 0.5f), new(0.5f, 1.8f), new(1, 0));
        return system;
    }
}
