using Content.App;
using Content.Playset;
using DezoApp;
using DezoPlayset.Sockets;
using Packer;

namespace Content.Meadow;

/// <summary>
/// A playset on a summer's day. Each of its places has a file of its own here; this one says which there are, from the back to the
/// front, and what lies about on the path.
/// </summary>
sealed class Meadow : IContent
{
    const float Width = 3840, Height = 800;

    /// <summary>The middle of the path, as it is drawn. At its left end, where the car waits, the ground before the wheels.</summary>
    static readonly Vector2[] s_Path =
    [
        new(-200, 770), new(-70, 770), new(150, 772), new(420, 772), new(760, 761), new(1180, 753), new(1560, 761), new(1900, 771),
        new(2300, 763), new(2700, 742), new(3100, 747), new(3500, 762), new(3910, 750), new(4040, 750),
    ];

    static readonly (string Toy, float X)[] s_OnPath =
    [
        ("teapot", 738), ("ball", 846), ("cushion", 956),
        ("drum", 1385), ("watering-can", 1950), ("pinwheel", 2204), ("crate", 2340), ("hat-tall", 2480), ("umbrella", 2562),
        ("kite", 2650), ("bucket", 2850), ("barrel", 3045), ("hat-wool", 3345), ("hat-straw", 3475), ("carrot", 3572),
    ];

    /// <summary>Parts of the drawing that aren't mere scenery: the places of the meadow put them on stage.</summary>
    static readonly HashSet<string> s_Sites = ["windmill", "bunting", "hut", "picnic", "pond", "see-saw", "fruit-tree", "cart", "balloon"];

    static readonly (string Animal, float X)[] s_Animals =
        [("bear", 570), ("rabbit", 1200), ("pony", 3185)];

    /// <summary>Places in which somebody is when the playset begins, so that the path before the others stays free.</summary>
    readonly record struct Homes(Socket Window, Socket Car, Socket Tyre, Socket Plank, Socket Hay);

    public void AddTo(Workbench bench)
    {
        Contents.Add<PaperTheatre.Meadow.ContentInfo>(bench, "meadow", "Meadow");
        Windmill.AddAssets(bench);
        Pond.AddAssets(bench);
        Sky.AddAssets(bench);
        Fireflies.AddAssets(bench);
        Campfire.AddAssets(bench);
        JuiceMachine.AddAssets(bench);
        Weather.AddAssets(bench);
        bench.Scene("content/meadow/Meadow.scene", () => [Build(bench)]);
    }

    /// <summary>Where a point of the drawing lies in the scene.</summary>
    public static Vector2 Place(float x, float y) => new((x - Width / 2) / 100, (Height / 2 - y) / 100);

    static SceneObject Build(Workbench bench)
    {
        PlaysetStage stage = BuildStage();
        Sounds sounds = new(stage.Root);
        Answers answers = new(bench, stage, sounds);
        MeadowKit kit = new(bench, stage, sounds, new(bench, stage, sounds), answers, new(bench, stage, answers, Place(0, 0), s_Sites));
        kit.Scenery.AddBackground();
        Sky.AddTo(kit);
        Flowers.AddTo(kit);
        Weather.AddBackground(kit);
        Homes homes = AddPlaces(kit);
        Weather.AddPuddles(kit);
        Fireflies.AddTo(kit);
        AddPieces(kit, homes);
        Campfire.AddLight(kit);
        Weather.AddRain(kit);
        Bush.AddTo(kit);
        kit.Scenery.AddForeground();
        answers.AddEverywhere();
        Weather.AddForeground(kit);
        Surroundings.AddTo(kit);
        HomeButtonTemplate.AddTo(bench, stage.Root, isShownByScene: true);
        Guests guests = new(bench, stage, sounds,
            (homes.Car, 0), (homes.Tyre, 0), (homes.Plank, Place(2260, 0).X), (homes.Plank, Place(2500, 0).X), (homes.Hay, Place(3290, 0).X));
        Weather.LetFallOnPieces(stage);
        stage.Finish();
        guests.Finish();
        return stage.Root;
    }

    static PlaysetStage BuildStage()
    {
        PlaysetStage stage = new("meadow", Width / 100);
        // The drawing goes on a little above its upper edge; below the lower one nothing is worth a look.
        ViewFit fit = Author.Add<ViewFit>(stage.Camera.SceneObject);
        fit.Size = new(8);
        fit.Most = new(Width / 100, Height / 100 + 1.2f);
        fit.Hold = 0;
        // The slide with its chute is the last thing in the first picture.
        fit.LargerSize = new(14.7f, 8);
        // Where all of its height is seen already, the view only gives a little when it is pulled up or down.
        stage.AddTilt(top: Height / 200 + 0.4f, bottom: -Height / 200 - 0.4f);
        // The view begins at the very end, so that the first things in it are whole on every screen.
        stage.Supply.View.ProjectorX = Place(0, 0).X;
        return stage;
    }

    static Homes AddPlaces(MeadowKit kit)
    {
        Windmill.AddTo(kit);
        Socket window = House.AddTo(kit);
        Socket stump = Picnic.AddTo(kit);
        SocketSlide slide = Slide.AddTo(kit);
        (Socket jetty, Socket tyre) = Pond.AddTo(kit);
        slide.LeftSlideSocket = jetty;
        Socket plank = SeeSaw.AddTo(kit);
        SpringHorse.AddTo(kit);
        JuiceMachine.AddTo(kit);
        Balloon.AddTo(kit);
        AppleTree.AddTo(kit);
        Socket hay = Cart.AddTo(kit);
        Potty.AddTo(kit, stump, TrashCan.AddTo(kit));
        Campfire.AddTo(kit);
        // It drives in front of them all.
        Socket car = Car.AddTo(kit);
        return new(window, car, tyre, plank, hay);
    }

    /// <summary>What lies on the path, and who stands there.</summary>
    static void AddPieces(MeadowKit kit, in Homes homes)
    {
        (Workbench bench, PlaysetStage stage, Sounds sounds, Toys toys, _, _) = kit;
        Socket path = stage.AddGround("path", [.. s_Path.Select(static point => Place(point.X, point.Y))]);
        foreach ((string toy, float x) in s_OnPath)
            toys.Add(toy, path, Place(x, 0).X);
        foreach (string rest in Dislikes.Leftovers)
            toys.Stock(rest, 2);
        Animals animals = new(bench, stage, sounds);
        animals.Add("cat", homes.Window, 0);
        toys.AddOnto("toy-boat", Place(1944, 560));
        foreach ((string animal, float x) in s_Animals)
            animals.Add(animal, path, Place(x, 0).X);
        animals.AddOnto("bird", Place(1858, 560));
        // It sleeps in the barrel.
        animals.AddOnto("hedgehog", Place(3045, 590));
        Meals.AddCrumbs(bench, stage, sounds);
    }
}
