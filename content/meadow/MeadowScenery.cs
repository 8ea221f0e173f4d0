using Content.Playset;
using DezoPlayset.Core;
using Packer;
using Packer.Art;

namespace Content.Meadow;

/// <summary>The drawing "meadow" on stage, in six layers. Much of it moves a little by itself, and answers a finger.</summary>
/// <param name="corner">Where the upper left corner of the drawing lies.</param>
/// <param name="sites">Parts that stand on the ground and are built by others.</param>
sealed class MeadowScenery(Workbench bench, PlaysetStage stage, Sounds sounds, Vector2 corner, HashSet<string> sites)
{
    /// <summary>
    /// How a part moves, and what it sounds like when it is touched. The restless ones sway all the time. Touched, a part squashes
    /// on its feet, or bounces where it hangs; one with a tip that was at rest swings in its joint.
    /// </summary>
    readonly record struct Life(string Sound, Vector2 Tip = default, float Degrees = 0, float Seconds = 1, bool IsRestless = false);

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
        ["see-saw-plank"] = new("land-wood", new(1.6f, 0), 5, 1.3f),
        ["nest-chick-left"] = new("voice-bird-hello"),
        ["nest-chick-right"] = new("voice-bird-giggle"),
        ["ladybird"] = new("tap"),
        ["hut-flower-box"] = new("leaf-rustle"),
        ["picnic-basket"] = new("land-wood"),
        ["cart-hay"] = new("hay"),
        ["mouse-door"] = new("voice-rabbit-giggle"),
        ["fruit-tree-crown"] = new("leaf-rustle"),
        ["tree"] = new("leaf-rustle"),
        ["bush"] = new("leaf-rustle"),
        ["sheep"] = new("voice-pony-hello"),
        ["snail"] = new("squish"),
        ["mushroom"] = new("squish"),
        ["tuft"] = new("leaf-rustle"),
    };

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
        }
        if (life.IsRestless || life.Tip == Vector2.Zero)
            Answer(part, placed, Springs.Squash(placed, Math.Max(life.Tip.Length(), Shapes.Around([part]).Max.Y - part.Position.Y)), new(0, -1), life.Sound);
        else
            Answer(part, placed, Springs.Swing(placed, life.Tip, life.Seconds, life.Degrees), new(-life.Tip.Y, life.Tip.X), life.Sound);
    }

    /// <summary>The force can be as large as it likes where a spring has a limit.</summary>
    PushOnTouch Answer(ArtPart part, SceneObject placed, IForceable target, Vector2 force, string sound)
    {
        // The part's own lines are the thread on which its paper hangs, in the sky.
        Bounds shape = part.Name.StartsWith("cloud", StringComparison.Ordinal) || part.Name == "sun" ? Shapes.Around(part.Parts) : part.ToSingleMesh()!.Bounds;
        return Answer(shape, placed, target, force, sound);
    }

    public PushOnTouch Answer(in Bounds shape, SceneObject placed, IForceable target, Vector2 force, string sound) =>
        Answer(shape, placed, target, force, sounds.Takes(sound));

    /// <summary>Lets whatever has that shape answer a finger.</summary>
    public PushOnTouch Answer(in Bounds shape, SceneObject placed, IForceable target, Vector2 force, SceneObject sound)
    {
        BoxCollider2D box = Author.Add<BoxCollider2D>(placed);
        (box.Center, box.Size) = (shape.Center.AsVector2(), shape.Size.AsVector2());
        Author.Add<PassiveTouchSensor>(placed);
        PushOnTouch push = Author.Add<PushOnTouch>(placed);
        (push.Target, push.Force, push.Audio) = (target, force, sound);
        return push;
    }
}
