using Content.Playset;
using DezoPlayset.Sockets;
using Packer;
using Packer.Art;

namespace Content.Meadow;

/// <summary>A playset on a summer's day: a hut, a pond, a windmill, and a path full of toys.</summary>
sealed class Meadow : IContent
{
    /// <summary>Of the drawing, in its own units.</summary>
    const float Width = 3840, Height = 800;

    /// <summary>The middle of the path, as it is drawn.</summary>
    static readonly Vector2[] s_Path =
    [
        new(-200, 737), new(-70, 737), new(150, 726), new(420, 742), new(760, 761), new(1180, 753), new(1560, 761), new(1900, 771),
        new(2300, 763), new(2700, 742), new(3100, 747), new(3500, 762), new(3910, 750), new(4040, 750),
    ];

    public void AddTo(Workbench bench)
    {
        bench.Title("content/meadow", resources: "meadow", scenes: "meadow-scenes");
        bench.Scene("content/meadow/Meadow.scene", () => [Build(bench)]);
    }

    static SceneObject Build(Workbench bench)
    {
        PlaysetStage stage = new("meadow", Width / 100);
        ArtSheet drawing = bench.Drawing("meadow");
        AddScenery(bench, stage, drawing["layer-sky"], 0.7f);
        AddScenery(bench, stage, drawing["layer-far-hills"], 0.78f);
        AddScenery(bench, stage, drawing["layer-near-hills"], 0.86f);
        AddScenery(bench, stage, drawing["layer-trees"], 0.94f);
        AddScenery(bench, stage, drawing["layer-ground"], 1);
        Socket path = stage.AddFloor("path", [.. s_Path.Select(Place)]);
        AddScenery(bench, stage, drawing["layer-foreground-grass"], 1.15f);

        Toys toys = new(bench, stage);
        string[] names = ["crate", "barrel", "cushion", "ball", "bucket", "lantern", "kite", "hat-straw", "hat-wool", "hat-tall", "umbrella", "drum", "teapot",
            "watering-can", "apple", "pear", "carrot", "berry", "cookie", "fish-bun", "sandwich", "cake-slice", "toy-boat", "pinwheel", "trash-can", "campfire"];
        for (int i = 0; i < names.Length; i++)
            toys.Add(names[i], path, -18 + i * 1.44f);
        return stage.Finish();
    }

    static void AddScenery(Workbench bench, PlaysetStage stage, ArtPart drawing, float slide)
    {
        SceneObject layer = stage.AddScenery(drawing.Name, slide);
        bench.PlaceWhole(drawing, layer).Transform.LocalPosition = new(-Width / 200, Height / 200, 0);
    }

    /// <summary>From the drawing to the scene.</summary>
    static Vector2 Place(Vector2 drawn) => new((drawn.X - Width / 2) / 100, (Height / 2 - drawn.Y) / 100);
}
