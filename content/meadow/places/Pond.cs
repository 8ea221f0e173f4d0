using Content.Playset;
using DezoMesh;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;
using DezoPlayset.Spots.Vehicles;
using DezoPlayset.Spots.Water;
using DezoPlayset.Toggles;
using Packer;
using Packer.Art;
using FlipBook = Content.App.FlipBook;

namespace Content.Meadow;

/// <summary>
/// Water between reeds, and a jetty. Toys float wherever they fall in, and food sinks. There are a raft for three, which can be pulled
/// about, a tyre for a swimmer, and a frog with a neighbour.
/// </summary>
static class Pond
{
    const string Water = "content/meadow/Water.material", Drops = "content/meadow/Splash.data", Ring = "content/meadow/Ring.data";

    /// <summary>The middle of the pond, as it is drawn.</summary>
    const float X = 1850, Y = 658;

    /// <summary>The height in the drawing at which things float.</summary>
    const float Surface = 666;

    /// <summary>Adds what the pond needs that isn't part of the scene.</summary>
    public static void AddAssets(Workbench bench)
    {
        bench.Material(Water, static () => new(Shaders.Wave));
        // After the last picture there is nothing.
        bench.Data(Drops, () => FlipBook.Of("splash", 14, [[.. bench.Drawing("meadow-life").Frames("splash").Select(bench.Whole), null]]));
        bench.Data(Ring, () => FlipBook.Of("ring", 7, [[.. bench.Drawing("meadow-life").Frames("ring").Select(bench.Whole), null]]));
    }

    /// <returns>The floor of the jetty, and the place in the tyre.</returns>
    public static (Socket Jetty, Socket Tyre) AddTo(MeadowKit kit)
    {
        Site site = new(kit, "pond");
        SceneObject pond = site.AddLayer("pond", X, Y);
        ArtPart drawn = kit.Standing("pond");
        site.Draw(pond, drawn, "pond-bank", "pond-water", "reeds-left", "jetty");
        AddWave(kit, pond, "pond-back", 0.004f);
        Socket[] raft = AddRaft(kit, site, pond);
        AddWave(kit, pond, "pond-middle", -0.0034f);

        // Whoever is in the water beside the jetty is nearer than those on it.
        Socket jetty = kit.Stage.AddFloor("jetty", pond, new(-4.78f, 0.05f), new(-3.5f, 0.18f), new(-2.6f, 0.23f));
        SceneObject sunk = PlaysetStage.AddLayer("under water", pond, new(0, -0.22f));
        (PondSocketDriver floats, Socket tyre) = AddFloats(kit, site, pond);
        (floats.SubmergedSocket, floats.SubmergedDepth) = (AddSunk(kit, sunk), 0.5f);
        floats.PlacesBehind = raft;
        SceneObject frog = AddFrog(kit, site, pond);
        site.Draw(pond, kit.Life("pond-shore"), default(Vector2));
        AddWave(kit, pond, "pond-front", 0.0043f);
        SceneObject reeds = site.Draw(site.AddLayer("reeds", X, Y), drawn["reeds-right"]);
        floats.Before = [.. floats.Before, frog.Find<MeshRenderer>(), reeds.FindBelow<MeshRenderer>()];

        PondDriver driver = Author.Add<PondDriver>(pond);
        // Down to the near shore: whatever is let go over the water falls in.
        driver.m_LeftBound = -2.85f;
        driver.m_RightBound = 3;
        driver.m_WaterHeight = -0.44f;
        kit.Stage.AddPond(driver);
        Author.Add<StayAshore>(pond);
        return (jetty, tyre);
    }

    /// <param name="speed">How far the wave goes in a step, as a part of its length. No two go alike.</param>
    static void AddWave(MeadowKit kit, SceneObject pond, string band, float speed)
    {
        SceneObject strip = kit.Bench.PlaceWhole(kit.Life(band), PlaysetStage.AddLayer(band, pond));
        strip.Transform.LocalPosition = default;
        strip.Find<MeshRenderer>()!.SharedMaterial = Author.Asset<Material>(Water);
        PondWave wave = Author.Add<PondWave>(strip);
        wave.Amplitude = 0.025f;
        wave.Wavelength = 2.6f;
        wave.Velocity = speed;
    }

    /// <summary>Adds the raft. Whoever is pulled sideways on it pulls it along.</summary>
    /// <returns>The places on it.</returns>
    static Socket[] AddRaft(MeadowKit kit, Site site, SceneObject pond)
    {
        SceneObject raft = PlaysetStage.AddLayer("raft", pond, new(0.94f, -0.06f));
        ArtPart drawn = kit.Life("raft");
        Vehicles.Add(raft, (-1.1f, 0.1f));
        SceneObject body = Vehicles.AddBody(kit.Stage, raft, new(-1.3f, -0.2f, 2.6f, 0.5f));
        VehicleSuspension water = body.Find<VehicleSuspension>()!;
        water.Mass = 10;
        water.Stiffness = 0.05f;
        water.Damping = 0.04f;
        water.m_Gravity = 0.003f;
        (water.UpperLimit, water.LowerLimit) = (0.1f, -0.16f);
        Rock(body, 4.4f, 1.2f);
        site.Draw(body, drawn, "raft-logs", "raft-mast");
        // Whoever pulls at the sail means the raft. Those who stand before it come first.
        kit.Stage.AddHandle(Author.Object("sail handle", body), new(0.3f, 1.36f), new(0.45f, 0.35f), raft.Find<Grabbable>());
        Springs.Give(body, 1.5f);
        // Seen from the shore, the tyre lies before it.
        Socket left = Vehicles.AddPlace(body, new(-0.86f, 0.22f));
        left.Find<SocketSnapper>()!.Rim = 0.3f;
        return [left, Vehicles.AddPlace(body, new(0, 0.22f)), Vehicles.AddPlace(body, new(0.84f, 0.22f))];
    }

    /// <summary>Lets a thing on the water rock: always a little, and more when something lands on it.</summary>
    static void Rock(SceneObject body, float seconds, float degrees)
    {
        RotationSpring spring = Springs.Sway(body, new(0, 1), seconds, degrees, 0);
        (body.Find<SnappingForce>() ?? Author.Add<SnappingForce>(body)).ForceClamp = 0.25f;
        SnappingTorque torque = Author.Add<SnappingTorque>(body);
        (torque.Target, torque.Strength) = (spring, 0.05f);
    }

    static (PondSocketDriver Driver, Socket Tyre) AddFloats(MeadowKit kit, Site site, SceneObject pond)
    {
        SceneObject floats = PlaysetStage.AddLayer("floats", pond, new(0, (Y - Surface) / 100));
        Author.Add<SnappingForce>(floats).ForceClamp = 0.12f;
        PondSocketDriver driver = Author.Add<PondSocketDriver>(floats);
        driver.Mass = 10;
        driver.Gravity = 0.01f;
        driver.FloatWeightLimit = 0.01f;
        driver.FloatStiffness = 0.05f;
        driver.FloatDamping = 0.04f;
        driver.SinkDelay = 1.2f;
        driver.SinkWeightLimit = 0.01f;
        driver.SinkDamping = 0.05f;
        driver.ImpartVelocityOnAttach = true;
        driver.VelocityLimit = 0.02f;

        SceneObject tyre = PlaysetStage.AddLayer("tyre", floats, new(-1.78f, 0));
        Author.Add<Moveable>(tyre);
        Rock(tyre, 3.7f, 1.6f);
        ArtPart drawn = kit.Life("tyre");
        // So high that it is still seen when somebody sits in it.
        SceneObject ring = PlaysetStage.AddLayer("ring", tyre, new(0, 0.12f));
        site.Draw(ring, drawn, "tyre-back");
        Socket hole = Stacks.AddSeat(ring, "hole", new(0, -0.08f));
        Author.Add<LockAttachedLegs>(hole.SceneObject).HideLegsToo = true;
        // What is wider than the hole lies on the tyre, whose front would cut off its corners.
        HollowTop top = Author.Add<HollowTop>(hole.SceneObject);
        (top.Opening, top.Rim) = (0.75f, 0.17f);
        AddSplash(kit, hole);
        MeshRenderer front = site.Draw(ring, drawn["tyre-front"]).Find<MeshRenderer>()!;
        Springs.Give(ring, 0.6f);

        // An empty one, too: whoever swims there would stand in it.
        driver.Before = [front];
        driver.ClonablePondSocket = BuildFloat(kit, floats);
        return (driver, hole);
    }

    /// <summary>Builds the place that each floating thing gets a copy of: it lies there behind a wave of its own.</summary>
    static SceneObject BuildFloat(MeadowKit kit, SceneObject floats)
    {
        SceneObject made = PlaysetStage.AddLayer("float", floats), body = PlaysetStage.AddLayer("place", made);
        made.IsActive = false;
        Author.Add<Moveable>(made);
        Author.Add<Moveable>(body);
        Socket socket = Author.Add<Socket>(body);
        SocketSnapper snapper = Author.Add<SocketSnapper>(body);
        (snapper.AnchorTypeName, snapper.IsSilent) = (typeof(FootAnchor).FullName!, true);
        Author.Add<DetachOnGrab>(body);
        AddSplash(kit, socket);
        SceneObject wave = kit.Bench.PlaceWhole(kit.Life("half-sunk-small"), PlaysetStage.AddLayer("wave", made));
        // As wide as the toy boat.
        (wave.Transform.LocalPosition, wave.Transform.LocalScale) = (default, new(1.45f, 1.1f, 1));
        FloatWave width = Author.Add<FloatWave>(wave);
        (width.Socket, width.Width) = (socket, 1.3f);
        foreach (string book in (string[])[Ring, Drops])
        {
            SceneObject water = PlaysetStage.AddLayer("splash", made);
            FlipBook.Play(water, Author.Asset<MeshAnimation>(book), isLoop: false);
            Author.Add<PlayWhenShown>(water);
        }
        return made;
    }

    static Splash AddSplash(MeadowKit kit, Socket socket)
    {
        Splash splash = Author.Add<Splash>(socket.SceneObject);
        splash.SmallAudio = kit.Sounds.Takes("plop");
        splash.LargeAudio = kit.Sounds.Takes("splash");
        splash.LargeMass = 0.7f;
        return splash;
    }

    /// <summary>Adds the place of whatever has sunk. For a moment it can still be fetched out.</summary>
    static Socket AddSunk(MeadowKit kit, SceneObject sunk)
    {
        Socket socket = Author.Add<Socket>(sunk);
        Author.Add<SocketSnapper>(sunk).IsSilent = true;
        Author.Add<DetachOnGrab>(sunk).Mode = DetachOnGrab.DetachMode.Immediate;
        Splash splash = Author.Add<Splash>(sunk);
        splash.SmallAudio = splash.LargeAudio = kit.Sounds.Takes("bubbles");

        ParticleSystem bubbles = Particles.Add(kit.Bench, Author.Object("bubbles", sunk), "meadow-life/splash-0").In(kit.Stage.Scenery);
        bubbles.Rate = 9;
        bubbles.Duration = 1;
        bubbles.Loops = false;
        bubbles.PlaysOnWake = false;
        bubbles.Life = new(0.5f, 0.9f);
        bubbles.StartSpeed = new(0.2f, 0.45f);
        bubbles.Spread = 12;
        bubbles.Size = new(0.3f, 0.7f);
        bubbles.Area = new(0.5f, 0.08f);
        splash.Drops = bubbles;
        return socket;
    }

    /// <summary>Adds the frog on its leaf. When a finger makes it croak, somebody in the reeds answers.</summary>
    static SceneObject AddFrog(MeadowKit kit, Site site, SceneObject pond)
    {
        SceneObject leaf = PlaysetStage.AddLayer("leaf", pond, new(2.42f, -0.03f));
        site.Draw(leaf, kit.Life("lily-leaf"), default(Vector2));
        SceneObject lily = PlaysetStage.AddLayer("lily", pond, new(-0.76f, -0.16f));
        Flowers.Add(kit, lily, "lily-flower");
        SceneObject frog = kit.Bench.PlaceWhole(kit.Life("frog"), PlaysetStage.AddLayer("frog", leaf));
        frog.Transform.LocalPosition = new(-0.04f, 0.02f, 0);
        Bounds shape = frog.Find<MeshFilter>()!.SharedMesh!.Bounds;
        kit.Answers.Add(shape, frog, Springs.Squash(frog, shape.Max.Y), kit.Sounds.Single("frog-1"));
        PushOnTouch neighbour = Author.Add<PushOnTouch>(frog);
        (neighbour.Delay, neighbour.Audio) = (0.8f, kit.Sounds.Single("frog-2"));
        (neighbour.Target, neighbour.Force) = (kit.Scenery["reeds-left"].Find<StretchSpring>(), new(0, -1));
        return frog;
    }
}
