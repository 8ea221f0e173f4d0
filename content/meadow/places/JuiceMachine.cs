using Content.App;
using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Effects.Scaling;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;
using DezoTouch;
using Packer;
using Packer.Art;

namespace Content.Meadow;

/// <summary>
/// Fruit that falls into the funnel comes out below the tap, as a glass of juice in its colour. Juice becomes fruit again, and a hat
/// another hat.
/// </summary>
static class JuiceMachine
{
    /// <summary>How large a glass is below the tap, as a part of its own size.</summary>
    const float GlassSize = 0.62f;

    /// <summary>How many glasses of a kind there are: more than a child has the patience to fill. Apples grow again for ever.</summary>
    const int Stock = 50;

    const float X = 2865, Y = 662;

    /// <summary>Where the glass stands, in scene units from the machine's feet.</summary>
    static readonly Vector2 s_Tray = new(1.05f, 0.08f);

    static readonly string[] s_Fruit = ["apple", "pear", "carrot", "berry"];

    /// <summary>Adds what the juice machine needs that isn't part of the scene.</summary>
    public static void AddAssets(Workbench bench)
    {
        foreach (string drink in Meals.Drinks)
            bench.Mesh(Stream(drink), () => Shapes.Paint(Drawn(bench)["juice-machine-stream"].Mesh!, _ => Meals.ColorOf(drink)));
    }

    public static void AddTo(MeadowKit kit)
    {
        Site site = new(kit, "juice machine");
        SceneObject back = site.AddLayer("machine's back", X, Y), works = site.AddLayer("machine's works", X, Y), front = site.AddLayer("machine", X, Y);
        ArtPart drawing = Drawn(kit.Bench);
        foreach (ArtPart part in drawing.Parts)
        {
            if (part.Name != "juice-machine-stream")
                kit.Bench.Place(part, part.Name is "juice-machine-shadow" or "juice-machine-back" ? back : front);
        }
        StretchSpring body = Springs.Squash(front, 2.2f);
        // The funnel's far rim goes down with the near one.
        PartDock dock = front.Find<PartDriver>()!.PartDock = Author.Add<PartDock>(front);
        Author.Add<ScaleWithDock>(back).Dock = dock;
        kit.Answers.Add(front.Part("juice-machine-body").Find<MeshFilter>()!.SharedMesh!.Bounds, front, body, "land-metal");
        kit.Answers.Add(back.Part("juice-machine-back").Find<MeshFilter>()!.SharedMesh!.Bounds, back, body, "land-metal");

        MapPieceSpawnerDriver machine = AddWorks(kit, works);
        Funnel funnel = Author.Add<Funnel>(works);
        funnel.Machine = machine;
        funnel.Depth = 0.5f;
        funnel.Neck = 0.45f;
        funnel.Lip = 0.1f;
        MachineWork work = Author.Add<MachineWork>(works);
        work.Machine = machine;
        work.Body = body;
        work.Shake = 0.02f;
        work.Torque = 0.003f;
        work.Wheels = [AddWheel(front.Part("juice-machine-wheel"), new(0, 0.3f)), AddWheel(front.Part("juice-machine-crank"), new(-0.27f, -0.4f))];
        LetCrank(kit, front.Part("juice-machine-crank"), work);
        Outlet tap = AddTap(kit, PlaysetStage.AddLayer("tray", site.AddLayer("machine's tray", X, Y), s_Tray));
        (tap.Machine, tap.InletParticles) = (machine, Bursts.Add(kit.Bench, kit.Stage, works, "Stars", new(0, 2)));
        kit.Sounds.Turning("juice-loop", work.Wheels[0]!.Find<Rotatable>()!, 0.02f);
    }

    static MapPieceSpawnerDriver AddWorks(MeadowKit kit, SceneObject works)
    {
        MapPieceSpawnerDriver machine = Swaps.Add(works, new(0, 1.75f), 1.2f, kit.Sounds.Takes("juice-in"), kit.Sounds.Takes("juice-out"));
        // What falls in sinks out of sight and would come up again only slowly; what comes out is pushed up as far.
        machine.SpringStiffness = 0.0002f;
        machine.SpringDamping = 0.06f;
        machine.Gulp = 0.06f;
        machine.SnappingForce!.ForceClamp = 0.004f;
        // Whoever is too large for the funnel looks out of it, and a hat that has come up lies on its rim.
        machine.Socket!.Find<SocketSnapper>()!.Rim = 0.72f;
        HollowTop hollow = Author.Add<HollowTop>(machine.Socket!.SceneObject);
        (hollow.Depth, hollow.Size) = (0.12f, 0.55f);
        (hollow.Opening, hollow.Rim) = (1, 0.3f);
        Author.Add<LockAttachedLegs>(hollow.SceneObject).HideLegsToo = true;
        SceneObject map = Swaps.MapOf(machine);
        foreach (string fruit in s_Fruit)
        {
            Kinds.Map(map, fruit, $"juice-{fruit}");
            Kinds.Map(map, $"juice-{fruit}", fruit);
            kit.Toys.Stock(fruit, 1);
            kit.Toys.Stock($"juice-{fruit}", Stock);
        }
        // Hats of friends are in stock only after one has gone in, and then it comes out again in its turn.
        Kinds.MapAround(map, ["hat-straw", "hat-melon", "hat-wool", "hat-rain", "hat-tall", "hat-daisies", .. CrewPieces.Headgear]);
        kit.Toys.Stock("hat-melon", 2);
        kit.Toys.Stock("hat-rain", 2);
        // There is always a drop left.
        Kinds.Map(map, Meals.EmptyGlass, "juice-half");
        Kinds.MapToAny(map, "juice-half", [.. s_Fruit.Select(static fruit => $"juice-{fruit}")]);
        kit.Toys.Stock(Meals.EmptyGlass, Stock);
        kit.Toys.Stock("juice-half", Stock);
        return machine;
    }

    /// <summary>Adds the place below the tap. No finger can put anything there: only what comes out of the machine stands on it.</summary>
    static Outlet AddTap(MeadowKit kit, SceneObject tray)
    {
        Author.Add<Socket>(tray).Scale = GlassSize;
        Author.Add<SocketSnapper>(tray).AnchorTypeName = typeof(FootAnchor).FullName!;
        Author.Add<DetachOnGrab>(tray);
        Author.Add<Sprouting>(tray);
        foreach (string drink in Meals.Drinks)
            LetFill(kit, drink);
        Outlet outlet = Author.Add<Outlet>(tray);
        outlet.Particles = Bursts.Add(kit.Bench, kit.Stage, tray, "Stars", new(0, 0.4f));
        return outlet;
    }

    static void LetFill(MeadowKit kit, string drink)
    {
        SceneObject glass = kit.Stage.Supply.TemplateOf(drink).SceneObject, body = glass.Part("swinging/body");
        ArtPart drawn = Drawn(kit.Bench)["juice-machine-stream"];
        // From the tap down to the bottom of the glass, which stands on the tray.
        SceneObject tap = Author.Object("tap", body), stream = Author.Object("stream", tap);
        tap.Transform.LocalPosition = new((drawn.Position - s_Tray) / GlassSize, 0);
        tap.Transform.LocalScale = new(1, tap.Transform.LocalPosition.Y / drawn.Mesh!.Bounds.Size.Y, 1);
        Author.Add<MeshFilter>(stream).SharedMesh = Author.Asset<Mesh>(Stream(drink));
        Author.Add<MeshRenderer>(stream).SharedMaterial = kit.Bench.Paper;
        stream.IsActive = false;
        Filling filling = Author.Add<Filling>(glass);
        filling.Seconds = 0.9f;
        filling.Juice = body.Part($"{drink}-juice").Transform;
        filling.Stream = stream.Transform;
    }

    static ArtPart Drawn(Workbench bench) => bench.Drawing("meadow-life")["juice-machine"];
    static string Stream(string drink) => $"content/meadow/{drink}-stream.mesh";

    /// <summary>Lets a finger turn the crank, and the wheel behind the window with it. Fruit that was made of juice is squeezed then.</summary>
    static void LetCrank(MeadowKit kit, SceneObject crank, MachineWork work)
    {
        Bounds shape = crank.Find<MeshFilter>()!.SharedMesh!.Bounds;
        kit.Stage.AddHandle(crank, shape.Center.AsVector2(), shape.Extents.AsVector2());
        // The head of the spring horse is near.
        crank.Find<TouchArea>()!.SmallestExtent = 0.3f;
        Author.Add<Crank>(crank).Machine = work.Machine;
        foreach (RotationSpring? wheel in work.Wheels)
        {
            PushOnTouch push = Author.Add<PushOnTouch>(crank);
            // Once round.
            (push.Target, push.Torque) = (wheel, 0.26f);
        }
    }

    static RotationSpring AddWheel(SceneObject wheel, Vector2 tip)
    {
        // It comes to rest as it is drawn: elsewhere, the crank's knob would hang before the nose of the spring horse.
        RotationSpring spring = Springs.Swing(wheel, tip, 6, limit: 0);
        spring.Damping = 0.04f;
        wheel.Find<RotatingMotionReactor>()!.IsEnabled = false;
        return spring;
    }
}
