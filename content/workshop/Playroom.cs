using Content.Playset;
using DezoApp;
using DezoPlayset.Sockets;
using Packer;

namespace Content.Workshop;

/// <summary>
/// A floor with toys and food, and a plate that eats, for whoever works on what is stacked and fed: <c>./play --scene stacks</c>. A
/// star marks each place where something could stand.
/// </summary>
sealed class Playroom : IContent
{
    const float Width = 12.8f, Ground = -3.2f;

    static readonly string[] s_Toys = ["crate", "barrel", "ball", "drum", "hat-straw", "hat-tall", "hat-wool", "apple", "berry", "cake-slice"];

    public void AddTo(Workbench bench) => bench.Scene("content/workshop/Stacks.scene", () => [Build(bench)]);

    static SceneObject Build(Workbench bench)
    {
        PlaysetStage stage = new("stacks", Width);
        stage.Camera.Background = Color.Parse("#BFE3E6");
        Author.Add<ViewFit>(stage.Camera.SceneObject);
        Sounds sounds = new(stage.Root);
        Toys toys = new(bench, stage, sounds);
        Socket table = stage.AddFloor("table", stage.Scenery, new(-6, 0), new(-2, 0));
        Meals.AddPlate(bench, stage.Scenery, new(4.5f, 0));
        Socket floor = stage.AddGround("floor", new(-8, Ground), new(8, Ground));
        for (int i = 0; i < s_Toys.Length; i++)
            toys.Add(s_Toys[i], floor, (i - (s_Toys.Length - 1) / 2f) * 1.2f);
        toys.Add("cookie", table, -4);
        Meals.AddCrumbs(bench, stage, sounds);
        SceneObject scene = stage.Finish();
        SnappingSocketHintRenderer hints = Author.Add<SnappingSocketHintRenderer>(stage.Camera.SceneObject);
        hints.SnappingPieceAcceptor = scene.FindBelow<SnappingPieceAcceptor>();
        hints.Mesh = bench.Whole(bench.Drawing("effects")["star-1"]);
        hints.Material = bench.Paper;
        hints.MeshScale = 0.6f;
        return scene;
    }
}
