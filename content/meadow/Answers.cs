using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Time;
using Packer;
using Packer.Art;

namespace Content.Meadow;

/// <summary>Lets everything in the meadow answer a finger: it gives way and is heard.</summary>
sealed class Answers(Workbench bench, PlaysetStage stage, Sounds sounds)
{
    const string Leaves = "leaf-rustle";

    /// <summary>How a wide piece of scenery, such as a hill, answers a finger: what is heard, and what flies up there.</summary>
    readonly record struct Surface(string Sound, string Shape, string Color, float Gravity);

    /// <summary>The sounds of parts that have one of their own, by the names of the parts without their numbers.</summary>
    static readonly Dictionary<string, string> s_Sounds = new()
    {
        ["cloud"] = "cloud-squish", ["sun"] = "chime-star", ["bunting-flag"] = "page", ["hut-sign"] = "land-wood", ["raft-sail"] = "page",
        ["lily-leaf"] = "plop", ["reeds-left"] = Leaves, ["reeds-right"] = Leaves, ["fern"] = Leaves,
        ["see-saw-plank"] = "see-saw", ["nest-chick-left"] = "voice-bird-hello", ["nest-chick-right"] = "voice-bird-giggle", ["bird"] = "wing-flap",
        ["sheep"] = "voice-pony-hello", ["snail"] = "squish", ["mushroom"] = "mushroom-bounce", ["picnic-basket"] = "basket", ["cart-hay"] = "hay",
        ["mouse-door"] = "voice-rabbit-giggle", ["hut-chimney"] = "land-metal", ["bunting-line"] = "page", ["picnic-blanket"] = "cushion",
        ["far-village"] = "door-latch", ["hut-flower-box"] = "land-wood", ["fruit-tree-trunk"] = "land-wood", ["fruit-tree-ladder"] = "land-wood",
    };

    /// <summary>The sounds of all other parts, by the first of these words in their names. Whatever has none of them sounds like card.</summary>
    static readonly (string Word, string Sound)[] s_Materials =
    [
        ("tree", Leaves), ("bush", Leaves), ("tuft", Leaves), ("grass", Leaves), ("leaf", Leaves), ("flower", Leaves),
        ("water", "water-rings"), ("pond", "water-rings"), ("wave", "water-rings"), ("wheel", "wheel-tick"), ("window", "door-latch"), ("hut", "land-wood"),
        ("windmill", "land-wood"), ("stump", "land-wood"), ("slide", "land-metal"), ("trash", "land-metal"), ("potty", "land-metal"),
        ("jetty", "land-wood"), ("see-saw", "land-wood"), ("cart", "land-wood"), ("pole", "land-wood"), ("car", "land-metal"),
    ];

    /// <summary>The surfaces of wide scenery, by a word in its name. The last one is grass, for all other names.</summary>
    static readonly (string Word, Surface Surface)[] s_Surfaces =
    [
        ("sky", new("dandelion", "weather/dandelion-seed", "#FFFFFF", 0.1f)),
        ("hill", new("petals", "weather/petal", "#FFFFFF", -2)),
        ("path", new("land-soft", "effects/puff", "#F3E2BC", -1.5f)),
        ("pond", new("water-rings", "weather/raindrop", "#FFFFFF", -6)),
        ("", new(Leaves, "weather/leaf", "#FFFFFF", -3)),
    ];

    /// <summary>Whether a part has a sound of its own, so that it can't be drawn in one piece with others.</summary>
    public static bool HasOwnSound(string part) => s_Sounds.ContainsKey(NumberedName.WithoutNumber(part));

    /// <summary>Lets a part of the drawing answer when it is touched.</summary>
    /// <param name="force">How hard the target is pushed. Where a spring has a limit, it can be as much as you like.</param>
    public void Add(ArtPart part, SceneObject placed, IForceable target, Vector2 force)
    {
        // The part's own lines are the thread on which its paper hangs, in the sky.
        bool isHung = part.Name.StartsWith("cloud", StringComparison.Ordinal) || part.Name == "sun";
        Mesh whole = part.ToSingleMesh()!;
        Add(isHung ? Shapes.Around(part.Parts) : whole.Bounds, isHung ? null : whole, placed, target, force, sounds.Takes(SoundOf(part.Name)));
    }

    /// <summary>Lets anything of that shape answer when it is touched, and give way on its feet.</summary>
    public void Add(in Bounds shape, SceneObject thing, StretchSpring feet, string sound)
    {
        Add(shape, thing, feet, sounds.Takes(sound));
        LetBend(thing, shape, sound);
    }

    public void Add(in Bounds shape, SceneObject thing, StretchSpring feet, SceneObject sound) => Add(shape, null, thing, feet, new(0, -1), sound);

    static void Add(in Bounds shape, Mesh? drawn, SceneObject thing, IForceable target, Vector2 force, SceneObject sound)
    {
        AddArea(thing, shape, drawn);
        PushOnTouch push = Author.Add<PushOnTouch>(thing);
        push.Target = target;
        push.Force = force;
        push.Audio = sound;
    }

    /// <summary>
    /// Gives an answer to whatever is drawn by now and has none of its own. So nothing in the meadow is deaf, whoever has built it.
    /// </summary>
    public void AddEverywhere()
    {
        HashSet<SceneObject> answering = [.. stage.Scenery.FindAllBelow<PushOnTouch>(includeInactive: true).Select(static push => (push.Target as Component)?.SceneObject).OfType<SceneObject>()];
        foreach (MeshFilter drawn in stage.Scenery.FindAllBelow<MeshFilter>())
        {
            // The pond's shore is the ground once more, and that answers.
            if (drawn.SharedMesh is not { } mesh || drawn.Name.EndsWith("-shadow", StringComparison.Ordinal) || drawn.Name == "pond-shore" || drawn.FindAbove<TimeStateFader>() is not null)
                continue;
            if (drawn.FindAbove<PassiveTouchSensor>() is not null)
                AddShape(drawn.SceneObject, mesh.Bounds, mesh);
            else if (!IsBelow(drawn.SceneObject, answering))
                Add(drawn.SceneObject, mesh);
        }
    }

    static bool IsBelow(SceneObject? thing, HashSet<SceneObject> others)
    {
        for (; thing is not null; thing = thing.Parent)
        {
            if (others.Contains(thing) || thing.Find<PushOnTouch>() is not null)
                return true;
        }
        return false;
    }

    void Add(SceneObject drawn, Mesh mesh)
    {
        // Pressed, what is wider would spread too far: water over its shore.
        const float Widest = 7;
        Bounds shape = mesh.Bounds;
        if (shape.Size.X > Widest)
        {
            AddArea(drawn, shape, mesh);
            AddBurst(drawn, s_Surfaces.First(surface => drawn.Name.Contains(surface.Word)).Surface);
            return;
        }
        string sound = SoundOf(drawn.Name);
        // Part of something larger, it gives way with all of it; else where it stands.
        StretchSpring feet = FindWhole(drawn, sound) ?? Springs.Squash(Springs.AddJoint(drawn, "feet", new(shape.Center.X, shape.Min.Y)), Math.Max(shape.Size.Y, 0.3f));
        Add(shape, mesh, drawn, feet, new(0, -1), sounds.Takes(sound));
        LetBend(drawn, shape, sound);
    }

    /// <summary>The spring of the thing to which a part is fixed. What moves by itself, such as smoke, and whoever has a voice give way alone.</summary>
    static StretchSpring? FindWhole(SceneObject drawn, string sound) =>
        drawn.Find<StretchSpring>() is not null || sound.StartsWith("voice-", StringComparison.Ordinal) ? null : drawn.FindAbove<StretchSpring>();

    /// <summary>Lets a thing bend in the wind if it rustles: then it has leaves.</summary>
    static void LetBend(SceneObject thing, in Bounds shape, string sound)
    {
        if (sound == Leaves)
            Plants.LetBend(thing, shape);
    }

    static string SoundOf(string part) =>
        s_Sounds.GetValueOrDefault(NumberedName.WithoutNumber(part)) ?? s_Materials.FirstOrDefault(material => part.Contains(material.Word)).Sound ?? "tap";

    /// <summary>Lets an object notice fingers. A small one does so in a larger area, for fingers that are still learning to point.</summary>
    static void AddArea(SceneObject placed, in Bounds shape, Mesh? drawn)
    {
        AddShape(placed, shape, drawn);
        Author.Add<PassiveTouchSensor>(placed).IsShielded = true;
    }

    static void AddShape(SceneObject placed, in Bounds shape, Mesh? drawn)
    {
        const float Smallest = 0.9f;
        if (drawn is not null && Math.Min(shape.Size.X, shape.Size.Y) > Smallest)
        {
            Shapes.AddHulls(placed, drawn);
            return;
        }
        BoxCollider2D box = Author.Add<BoxCollider2D>(placed);
        (box.Center, box.Size) = (shape.Center.AsVector2(), Vector2.Max(shape.Size.AsVector2(), new(Smallest)));
    }

    void AddBurst(SceneObject on, in Surface surface)
    {
        string shape = surface.Shape;
        ParticleSystem system = Particles.AddBurst(bench, Author.Object("burst", on), 3, $"{shape}-1", $"{shape}-2", $"{shape}-3").In(on);
        system.Area = new(0.3f, 0.1f);
        system.Spread = 50;
        system.StartSpeed = new(0.9f, 1.8f);
        system.Life = new(0.7f, 1.1f);
        system.Size = new(0.4f, 0.6f);
        system.Angle = new(-40, 40);
        system.Spin = new(-90, 90);
        system.Gravity = new(0, surface.Gravity);
        system.Colors = new(Color.Parse(surface.Color), Color.Parse(surface.Color));
        system.SizeOverLife = new(new(0, 0.3f), new(0.2f, 1), new(0.6f, 1), new(1, 0));
        BurstOnTouch answer = Author.Add<BurstOnTouch>(on);
        (answer.Burst, answer.Audio) = (system, sounds.Takes(surface.Sound));
    }
}
