using Content.Playset;
using DezoPlayset.Core;
using DezoPlayset.Time;
using Packer;
using Packer.Art;

namespace Content.Meadow;

/// <summary>The drawing "meadow" on stage, in six layers. Much of it moves a little by itself, and answers a finger.</summary>
/// <param name="corner">Where the upper left corner of the drawing lies.</param>
/// <param name="sites">Parts that stand on the ground and are built by others.</param>
sealed class MeadowScenery(Workbench bench, PlaysetStage stage, Sounds sounds, Vector2 corner, HashSet<string> sites)
{
    /// <summary>
    /// How a part moves, and what it sounds like when it is touched. The restless ones sway all the time; one with a tip that was at
    /// rest swings in its joint. All others give way, each on its own feet.
    /// </summary>
    readonly record struct Life(string Sound, Vector2 Tip = default, float Degrees = 0, float Seconds = 1, bool IsRestless = false);

    /// <summary>What flies up where a finger comes down on something that goes on and on, and what that sounds like.</summary>
    readonly record struct Surface(string Sound, string Shapes, string Color, float Gravity);

    /// <summary>By the names of the parts, without their numbers.</summary>
    static readonly Dictionary<string, Life> s_Lives = new()
    {
        ["cloud"] = new("cloud-squish", new(0, -1.5f), 1.6f, 7, true),
        ["sun"] = new("chime-star", new(0, -1.5f), 1, 8, true),
        ["bunting-flag"] = new("page", new(0, -0.4f), 7, 2.2f, true),
        ["hut-sign"] = new("land-wood", new(0, -0.5f), 2.5f, 2.6f, true),
        ["raft-sail"] = new("page", new(0.8f, 0), 3, 1.7f, true),
        ["lily-leaf"] = new("plop"),
        ["reeds-left"] = new("leaf-rustle", new(0, 1), 1.2f, 3.7f, true),
        ["reeds-right"] = new("leaf-rustle", new(0, 1), 1.2f, 3.9f, true),
        ["fern"] = new("leaf-rustle", new(0, 1), 1.4f, 3.2f, true),
        ["see-saw-plank"] = new("see-saw", new(1.6f, 0), 5, 1.3f),
        ["nest-chick-left"] = new("voice-bird-hello"),
        ["nest-chick-right"] = new("voice-bird-giggle"),
        ["bird"] = new("wing-flap", new(0.3f, 0), 6, 1.1f, true),
        ["sheep"] = new("voice-pony-hello"),
        ["snail"] = new("squish"),
        ["mushroom"] = new("mushroom-bounce"),
        ["picnic-basket"] = new("basket"),
        ["cart-hay"] = new("hay"),
        ["mouse-door"] = new("voice-rabbit-giggle"),
        ["hut-chimney"] = new("land-metal"),
        ["bunting-line"] = new("page"),
        ["picnic-blanket"] = new("cushion"),
        ["far-village"] = new("door-latch"),
    };

    /// <summary>What the rest sounds like, by the first of these words in its name. Everything else is card.</summary>
    static readonly (string Word, string Sound)[] s_Materials =
    [
        ("tree", "leaf-rustle"), ("bush", "leaf-rustle"), ("tuft", "leaf-rustle"), ("grass", "leaf-rustle"), ("leaf", "leaf-rustle"), ("flower", "leaf-rustle"),
        ("water", "water-rings"), ("pond", "water-rings"), ("wave", "water-rings"), ("wheel", "wheel-tick"), ("window", "door-latch"), ("hut", "land-wood"),
        ("windmill", "land-wood"), ("stump", "land-wood"), ("slide", "land-metal"), ("trash", "land-metal"), ("potty", "land-metal"),
        ("jetty", "land-wood"), ("see-saw", "land-wood"), ("cart", "land-wood"), ("pole", "land-wood"), ("car", "land-metal"),
    ];

    /// <summary>By a word in their names; the last one is grass.</summary>
    static readonly (string Word, Surface Surface)[] s_Surfaces =
    [
        ("sky", new("dandelion", "weather/dandelion-seed", "#FFFFFF", 0.1f)),
        ("hill", new("petals", "weather/petal", "#FFFFFF", -2)),
        ("path", new("land-soft", "effects/puff", "#F3E2BC", -1.5f)),
        ("", new("leaf-rustle", "weather/leaf", "#FFFFFF", -3)),
    ];

    readonly ArtSheet m_Drawing = bench.Drawing("meadow");
    readonly Dictionary<string, SceneObject> m_Placed = [];
    int m_Restless;

    /// <summary>A part that has been placed, by its name.</summary>
    public SceneObject this[string part] => m_Placed[part];

    public void AddBackground()
    {
        Daylight.Darken(AddLayer("layer-sky", 0.76f), "#8F96C6");
        Daylight.Darken(AddLayer("layer-far-hills", 0.82f), "#7C84B8");
        Daylight.Darken(AddLayer("layer-near-hills", 0.88f), "#7681AE");
        Daylight.Darken(AddLayer("layer-trees", 0.94f), "#6A76A6");
        AddLayer("layer-ground", 1);
    }

    public void AddForeground() => Daylight.Darken(AddLayer("layer-foreground-grass", 1.15f), "#4F5C8A");

    SceneObject AddLayer(string name, float slide)
    {
        ArtPart drawing = m_Drawing[name];
        // At either end of the view each thing is to be seen where it is drawn. A layer that slides less needs them closer together for that.
        float reach = -corner.X, screen = stage.Camera.OrthographicSize * 1.6f, spread = (screen + (reach - screen) * slide) / reach;
        SceneObject sheet = Author.Object($"{name}-sheet", stage.AddScenery(name, slide));
        sheet.Transform.LocalPosition = new(corner, 0);
        if (drawing.Mesh is not null)
            bench.PlaceMesh(drawing, sheet);
        foreach (ArtPart part in drawing.Parts)
        {
            if (sites.Contains(part.Name))
                continue;
            Transform placed = Add(part, sheet).Transform;
            // What is drawn from end to end has no place of its own.
            if (part.Position.X != 0)
                placed.LocalPosition = placed.LocalPosition with { X = reach + (part.Position.X - reach) * spread };
        }
        return sheet;
    }

    /// <summary>Whatever holds nothing that moves by itself is one piece.</summary>
    public SceneObject Add(ArtPart part, SceneObject below)
    {
        bool isWhole = !part.All().Skip(1).Any(static inner => IsSmoke(inner) || LifeOf(inner) is not null);
        SceneObject placed = isWhole ? bench.PlaceWhole(part, below) : bench.PlaceMesh(part, below);
        if (!isWhole)
        {
            foreach (ArtPart inner in part.Parts)
                Add(inner, placed);
        }
        m_Placed[part.Name] = placed;
        if (IsSmoke(part))
            Springs.Flicker(placed, 0.3f, 3 + 0.4f * m_Restless++, 0.1f);
        else if (LifeOf(part) is { } life)
            Enliven(part, placed, life);
        return placed;
    }

    static bool IsSmoke(ArtPart part) => part.Name.StartsWith("hut-smoke", StringComparison.Ordinal);
    static Life? LifeOf(ArtPart part) => s_Lives.TryGetValue(NumberedName.WithoutNumber(part.Name), out Life life) ? life : null;

    void Enliven(ArtPart part, SceneObject placed, in Life life)
    {
        if (life.IsRestless)
        {
            // Each starts elsewhere and takes its own time, so that no two sway in step.
            int place = m_Restless++;
            Springs.Sway(placed, life.Tip, life.Seconds * (1 + 0.07f * (place % 5)), life.Degrees, MathF.Cos(place * 2.4f));
            Springs.RestUnseen(placed);
            Answer(part, placed, Springs.Squash(placed, Math.Max(life.Tip.Length(), Shapes.Around([part]).Max.Y - part.Position.Y)), new(0, -1), life.Sound);
        }
        else if (life.Tip != Vector2.Zero)
            Answer(part, placed, Springs.Swing(placed, life.Tip, life.Seconds, life.Degrees), new(-life.Tip.Y, life.Tip.X), life.Sound);
    }

    /// <summary>The force can be as large as it likes where a spring has a limit.</summary>
    PushOnTouch Answer(ArtPart part, SceneObject placed, IForceable target, Vector2 force, string sound)
    {
        // The part's own lines are the thread on which its paper hangs, in the sky.
        bool isHung = part.Name.StartsWith("cloud", StringComparison.Ordinal) || part.Name == "sun";
        Mesh whole = part.ToSingleMesh()!;
        return Answer(isHung ? Shapes.Around(part.Parts) : whole.Bounds, isHung ? null : whole, placed, target, force, sounds.Takes(sound));
    }

    /// <summary>Lets whatever has that shape answer a finger.</summary>
    public PushOnTouch Answer(in Bounds shape, SceneObject placed, IForceable target, Vector2 force, string sound) => Answer(shape, placed, target, force, sounds.Takes(sound));

    public PushOnTouch Answer(in Bounds shape, SceneObject placed, IForceable target, Vector2 force, SceneObject sound) => Answer(shape, null, placed, target, force, sound);

    PushOnTouch Answer(in Bounds shape, Mesh? drawn, SceneObject placed, IForceable target, Vector2 force, SceneObject sound)
    {
        AddArea(placed, shape, drawn);
        PushOnTouch push = Author.Add<PushOnTouch>(placed);
        (push.Target, push.Force, push.Audio) = (target, force, sound);
        return push;
    }

    /// <summary>Whatever is drawn by now and has no answer of its own gets one. So nothing in the meadow is deaf, whoever has built it.</summary>
    public void AnswerEverywhere()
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
                Answer(drawn.SceneObject, mesh);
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

    void Answer(SceneObject drawn, Mesh mesh)
    {
        const float Widest = 8;
        Bounds shape = mesh.Bounds;
        string name = NumberedName.WithoutNumber(drawn.Name);
        if (shape.Size.X > Widest)
        {
            AddArea(drawn, shape, mesh);
            AddBurst(drawn, s_Surfaces.First(surface => name.Contains(surface.Word)).Surface);
            return;
        }
        string sound = s_Lives.TryGetValue(name, out Life life) ? life.Sound : s_Materials.FirstOrDefault(material => name.Contains(material.Word)).Sound ?? "tap";
        SceneObject feet = AddFeet(drawn, shape);
        AddArea(drawn, shape, mesh);
        StretchSpring spring = Springs.Squash(feet, Math.Max(shape.Size.Y, 0.3f));
        PushOnTouch push = Author.Add<PushOnTouch>(drawn);
        (push.Target, push.Force, push.Audio) = (spring, new(0, -1), sounds.Takes(sound));
    }

    /// <summary>Some things are drawn on a joint far away; they give way where they stand.</summary>
    static SceneObject AddFeet(SceneObject drawn, in Bounds shape)
    {
        SceneObject feet = Author.Object($"{drawn.Name} feet", drawn.Parent);
        feet.Transform.Position = drawn.Transform.ToScenePoint(new(shape.Center.X, shape.Min.Y, 0));
        feet.Transform.SiblingIndex = drawn.Transform.SiblingIndex;
        drawn.Transform.SetParent(feet.Transform);
        return feet;
    }

    /// <summary>Where it notices fingers; never smaller than one that is still learning to point.</summary>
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
            foreach (Vector2[] hull in Shapes.Hulls(drawn))
                Author.Add<PolygonCollider2D>(placed).Paths = [hull];
            return;
        }
        BoxCollider2D box = Author.Add<BoxCollider2D>(placed);
        (box.Center, box.Size) = (shape.Center.AsVector2(), Vector2.Max(shape.Size.AsVector2(), new(Smallest)));
    }

    void AddBurst(SceneObject on, in Surface surface)
    {
        SceneObject burst = Author.Object("burst", on);
        string[] shapes = surface.Shapes.Split('/');
        ParticleRenderer renderer = Author.Add<ParticleRenderer>(burst);
        renderer.SharedMaterial = bench.Paper;
        renderer.Shapes = [.. Enumerable.Range(1, 3).Select(number => bench.Whole(bench.Drawing(shapes[0])[$"{shapes[1]}-{number}"])!)];
        ParticleSystem system = Author.Add<ParticleSystem>(burst);
        (system.Rate, system.Bursts, system.Duration, system.Loops, system.PlaysOnWake) = (0, [new(0, 3)], 0.1f, false, false);
        (system.Area, system.Spread, system.StartSpeed, system.Life) = (new(0.3f, 0.1f), 50, new(0.9f, 1.8f), new(0.7f, 1.1f));
        (system.Size, system.Angle, system.Spin, system.Gravity) = (new(0.4f, 0.6f), new(-40, 40), new(-90, 90), new(0, surface.Gravity));
        system.Colors = new(Color.Parse(surface.Color), Color.Parse(surface.Color));
        system.SizeOverLife = new(new(0, 0.3f), new(0.2f, 1), new(0.6f, 1), new(1, 0));
        (system.Space, system.CustomSpace) = (ParticleSpace.Custom, on.Transform);
        BurstOnTouch answer = Author.Add<BurstOnTouch>(on);
        (answer.Burst, answer.Audio) = (system, sounds.Takes(surface.Sound));
    }
}
