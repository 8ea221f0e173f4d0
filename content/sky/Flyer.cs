using DezoEngine;
using Packer;
using Packer.Art;
using Quillory.Players;

namespace Content.Sky;

/// <summary>The winged piglet and all that it does by itself.</summary>
static class Flyer
{
    /// <summary>As large as it is in the game, compared to its drawing, which stands on its hooves.</summary>
    const float Size = 0.66f;

    static readonly Vector2 s_Middle = new(0, 0.785f);

    static readonly (string Name, int Rate, bool Loops, string[] Frames)[] s_Books =
    [
        ("Idle", 16, true, [.. Enumerable.Range(0, 8).Select(static frame => $"flyer-hover-{frame}")]),
        ("IdleToTurn", 30, false, ["flyer-idle-to-turn-1", "flyer-idle-to-turn-2", "flyer-idle-to-turn-3"]),
        ("TurnToIdle", 30, false, ["flyer-turn-to-idle-2", "flyer-turn-to-idle-3", "flyer-turn-to-idle-4"]),
    ];

    public static void AddAssets(Workbench bench)
    {
        foreach ((string name, int rate, bool loops, string[] frames) in s_Books)
            bench.Data(PathOf(name), () => Book(name, rate, frames.Select(frame => Picture(bench.Drawing("flyer")[frame]))));
    }

    public static void AddTo(Land land)
    {
        SceneObject flyer = Author.Object("Player", land.Contents);
        flyer.Tag = "Player";
        flyer.Transform.LocalPosition = new(6.6f, 3, -0.02f);
        CapsuleCollider body = Author.Add<CapsuleCollider>(flyer);
        (body.Radius, body.Height) = (0.4f, 1.05f);
        Author.Add<PlayerController>(flyer);
        SceneObject animations = Author.Object("Animations", flyer);
        foreach ((string name, _, bool loops, _) in s_Books)
        {
            SceneObject home = Author.Object(name, animations);
            Author.Add<MeshFilter>(home);
            Author.Add<MeshRenderer>(home).SharedMaterial = land.Bench.Paper;
            MeshAnimator animator = Author.Add<MeshAnimator>(home);
            (animator.AnimationAsset, animator.Loop) = (Author.Asset<MeshAnimationAsset>(PathOf(name)), loops ? -1 : 0);
        }
    }

    static string PathOf(string name) => $"content/sky/flyer/{name}.asset";

    static MeshAnimationAsset Book(string name, int rate, IEnumerable<Mesh> frames)
    {
        MeshAnimationAsset book = Author.Data<MeshAnimationAsset>(name);
        book.Meshes = [.. frames.Select(mesh =>
        {
            MeshAsset picture = Author.Data<MeshAsset>(mesh.Name);
            picture.Mesh = mesh;
            return picture;
        })];
        book.Duration = (float)book.Meshes.Length / rate;
        book.RecalculateBounds();
        return book;
    }

    /// <summary>In the size of the game, around its middle.</summary>
    static Mesh Picture(ArtPart drawing)
    {
        ArtPart whole = new(drawing.Name), placed = new(drawing.Name) { Position = -s_Middle * Size, Scale = new(Size), Mesh = drawing.Mesh };
        foreach (ArtPart part in drawing.Parts)
            placed.Add(part);
        whole.Add(placed);
        return whole.ToSingleMesh() ?? throw new BadDataException($"'{drawing.Name}' shows nothing");
    }
}
