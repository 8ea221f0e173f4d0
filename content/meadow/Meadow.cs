using Content.App;
using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Rigs;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;
using Packer;

namespace Content.Meadow;

/// <summary>A playset on a summer's day: a hut, a pond, a windmill, and toys on a winding path. All places are those of the drawing.</summary>
sealed class Meadow : IContent
{
    const float Width = 3840, Height = 800;

    /// <summary>The middle of the path, as it is drawn.</summary>
    static readonly Vector2[] s_Path =
    [
        new(-200, 737), new(-70, 737), new(150, 726), new(420, 742), new(760, 761), new(1180, 753), new(1560, 761), new(1900, 771),
        new(2300, 763), new(2700, 742), new(3100, 747), new(3500, 762), new(3910, 750), new(4040, 750),
    ];

    static readonly (string Toy, float X)[] s_OnPath =
    [
        ("crate", 345), ("bucket", 470), ("ball", 590), ("drum", 1010), ("kite", 1130),
        ("toy-boat", 1530), ("umbrella", 1660), ("cushion", 1800), ("hat-wool", 2050), ("cookie", 2155), ("berry", 2232), ("fish-bun", 2335), ("trash-can", 2448),
        ("barrel", 2790), ("campfire", 2970), ("pinwheel", 3110), ("carrot", 3265), ("hat-tall", 3395), ("apple", 3510), ("pear", 3610),
    ];

    public void AddTo(Workbench bench)
    {
        Contents.Add<Lorrin.ContentInfo>(bench, "meadow", "Meadow");
        bench.Scene("content/meadow/Meadow.scene", () => [Build(bench)]);
    }

    static SceneObject Build(Workbench bench)
    {
        PlaysetStage stage = new("meadow", Width / 100);
        Sounds sounds = new(stage.Root);
        Toys toys = new(bench, stage, sounds);
        MeadowScenery scenery = new(bench, stage, sounds, new Vector2(-Width / 2, Height / 2) / 100);
        scenery.AddBackground();

        Socket blanket = stage.AddFloor("blanket", Place(625, 662), Place(1040, 662));
        Socket jetty = stage.AddFloor("jetty", Place(1395, 655), Place(1590, 655));
        Socket nearStump = stage.AddFloor("stump", Place(570, 590), Place(626, 590)), farStump = stage.AddFloor("other stump", Place(1040, 584), Place(1096, 584));
        stage.AddFloor("hay", Place(3182, 586), Place(3360, 586));
        AddSeeSaw(stage, scenery["see-saw-plank"]);
        Socket path = stage.AddGround("path", [.. s_Path.Select(static point => Place(point.X, point.Y))]);
        toys.Place("teapot", blanket, Place(705, 0).X);
        toys.Place("sandwich", blanket, Place(815, 0).X);
        toys.Place("cake-slice", blanket, Place(985, 0).X);
        toys.Place("watering-can", jetty, Place(1485, 0).X);
        toys.Place("hat-straw", nearStump, Place(598, 0).X);
        toys.Place("lantern", farStump, Place(1068, 0).X);
        foreach ((string toy, float x) in s_OnPath)
            toys.Place(toy, path, Place(x, 0).X);
        stage.Supply.View.ProjectorX = Place(880, 0).X;
        scenery.AddForeground();

        sounds.Loop("meadow-day");
        sounds.Loop("wind-loop");
        sounds.Loop("windmill-creak", Author.Add<Moveable>(scenery["windmill"]), 7);
        HomeButtonTemplate.AddTo(bench, stage.Root, isShownByScene: true);
        return stage.Finish();
    }

    /// <summary>Toys stand on the plank, wherever it is, and tip it.</summary>
    static void AddSeeSaw(PlaysetStage stage, SceneObject plank)
    {
        Socket seats = stage.AddFloor("see-saw", new(-1.63f, -0.17f), new(0, 0.08f), new(1.63f, 0.33f));
        Vector3 joint = plank.Transform.Position;
        seats.Transform.Position = joint with { Z = seats.Transform.Position.Z };
        FloorPath floor = seats.FindBelow<FloorPath>()!;
        floor.Thickness = 0.3f;
        PartDock dock = Author.Add<PartDock>(plank);
        plank.Find<PartDriver>()!.Dock = dock;
        Author.Add<AlignWithDock>(floor.SceneObject).Dock = dock;
        SeeSaw balance = Author.Add<SeeSaw>(seats.SceneObject);
        (balance.Spring, balance.LeftAngle, balance.RightAngle) = (plank.Find<RotationSpring>(), 0, -18);
    }

    /// <summary>From the drawing to the scene.</summary>
    static Vector2 Place(float x, float y) => new((x - Width / 2) / 100, (Height / 2 - y) / 100);
}
