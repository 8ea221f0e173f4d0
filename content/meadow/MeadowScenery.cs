using Content.Playset;
using Packer;
using Packer.Art;

namespace Content.Meadow;

/// <summary>The drawing "meadow" on stage, in six layers. Much of it moves a little by itself.</summary>
/// <param name="corner">Where the upper left corner of the drawing lies.</param>
/// <param name="sites">Parts that stand on the ground and are built by others.</param>
sealed class MeadowScenery(Workbench bench, PlaysetStage stage, Answers answers, Vector2 corner, HashSet<string> sites)
{
    /// <summary>How a part swings in its joint, when it is touched or, restless, all the time.</summary>
    /// <param name="Tip">Its far end, seen from the joint.</param>
    readonly record struct Life(Vector2 Tip, float Degrees, float Seconds, bool IsRestless = false);

    /// <summary>How single parts swing, by their names without numbers.</summary>
    static readonly Dictionary<string, Life> s_Lives = new()
    {
        ["cloud"] = new(new(0, -1.5f), 1.6f, 7, true),
        ["sun"] = new(new(0, -1.5f), 1, 8, true),
        ["bunting-flag"] = new(new(0, -0.4f), 7, 2.2f, true),
        ["hut-sign"] = new(new(0, -0.5f), 2.5f, 2.6f, true),
        ["raft-sail"] = new(new(0.8f, 0), 3, 1.7f, true),
        ["reeds-left"] = new(new(0, 1), 1.2f, 3.7f, true),
        ["reeds-right"] = new(new(0, 1), 1.2f, 3.9f, true),
        ["fern"] = new(new(0, 1), 1.4f, 3.2f, true),
        ["see-saw-plank"] = new(new(1.6f, 0), 5, 1.3f),
        ["bird"] = new(new(0.3f, 0), 6, 1.1f, true),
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

    /// <summary>Puts a part of the drawing on stage. Whatever holds nothing that moves or sounds by itself is one piece.</summary>
    public SceneObject Add(ArtPart part, SceneObject below)
    {
        bool isWhole = !part.All().Skip(1).Any(static inner => IsSmoke(inner) || LifeOf(inner) is not null || Answers.HasOwnSound(inner.Name));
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
        if (!life.IsRestless)
        {
            answers.Add(part, placed, Springs.Swing(placed, life.Tip, life.Seconds, life.Degrees), new(-life.Tip.Y, life.Tip.X));
            return;
        }
        // Each starts elsewhere and takes its own time, so that no two sway in step.
        int place = m_Restless++;
        Springs.Sway(placed, life.Tip, life.Seconds * (1 + 0.07f * (place % 5)), life.Degrees, MathF.Cos(place * 2.4f));
        Springs.RestUnseen(placed);
        answers.Add(part, placed, Springs.Squash(placed, Math.Max(life.Tip.Length(), Shapes.Around([part]).Max.Y - part.Position.Y)), new(0, -1));
    }
}
