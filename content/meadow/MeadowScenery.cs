using Content.Playset;
using Packer;
using Packer.Art;

namespace Content.Meadow;

/// <summary>The drawing "meadow" on stage, in six layers. What hangs, floats or turns there moves a little by itself.</summary>
/// <param name="corner">Where the upper left corner of the drawing lies.</param>
sealed class MeadowScenery(Workbench bench, PlaysetStage stage, Vector2 corner)
{
    readonly ArtSheet m_Drawing = bench.Drawing("meadow");
    SceneObject? m_Windmill;
    int m_Swaying;

    public SceneObject Windmill => m_Windmill!;

    public void AddBackground()
    {
        AddLayer("layer-sky", 0.76f);
        AddLayer("layer-far-hills", 0.82f);
        AddLayer("layer-near-hills", 0.88f);
        AddLayer("layer-trees", 0.94f);
        AddLayer("layer-ground", 1);
    }

    public void AddForeground() => AddLayer("layer-foreground-grass", 1.15f);

    void AddLayer(string name, float slide)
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
            Transform placed = Add(part, sheet).Transform;
            // What is drawn from end to end has no place of its own.
            if (part.Position.X != 0)
                placed.LocalPosition = placed.LocalPosition with { X = reach + (part.Position.X - reach) * spread };
        }
    }

    /// <summary>Whatever holds nothing that moves is one piece.</summary>
    SceneObject Add(ArtPart part, SceneObject below)
    {
        if (!part.All().Any(static inner => IsAlive(inner.Name)))
            return bench.PlaceWhole(part, below);
        SceneObject placed = bench.PlaceMesh(part, below);
        foreach (ArtPart inner in part.Parts)
            Add(inner, placed);
        Enliven(part, placed);
        return placed;
    }

    static bool IsAlive(string name) => Sways(name) is not null || name == "windmill-sails" || name.StartsWith("hut-smoke", StringComparison.Ordinal);

    /// <summary>The far end of what sways, how far it goes to either side, and how long that takes; null for what doesn't.</summary>
    static (Vector2 Tip, float Degrees, float Seconds)? Sways(string name) => name switch
    {
        _ when name.StartsWith("cloud-", StringComparison.Ordinal) && !name.EndsWith("-paper", StringComparison.Ordinal) => (new(0, -1.5f), 1.6f, 7),
        "sun" => (new(0, -1.5f), 1, 8),
        "balloon" => (new(0, -2), 1.8f, 6.5f),
        _ when name.StartsWith("bunting-flag", StringComparison.Ordinal) => (new(0, -0.4f), 7, 2.2f),
        "hut-sign" => (new(0, -0.5f), 2.5f, 2.6f),
        "boat" => (new(0, 2), 1.6f, 4.2f),
        "boat-flag" => (new(-0.4f, 0), 6, 1.3f),
        "reeds-left" or "reeds-right" => (new(0, 1), 1.2f, 3.7f),
        _ => null,
    };

    void Enliven(ArtPart part, SceneObject placed)
    {
        if (part.Name == "windmill")
            m_Windmill = placed;
        if (part.Name == "windmill-sails")
            Springs.Turn(placed, new(0, 1.5f), 14);
        else if (part.Name.StartsWith("hut-smoke", StringComparison.Ordinal))
            Springs.Flicker(placed, 0.3f, 3 + 0.4f * m_Swaying++, 0.1f);
        else if (Sways(part.Name) is var (tip, degrees, seconds))
            // No two in step.
            Springs.Sway(placed, tip, seconds * (1 + 0.07f * (m_Swaying++ % 5)), degrees, MathF.Cos(m_Swaying * 2.4f));
    }
}
