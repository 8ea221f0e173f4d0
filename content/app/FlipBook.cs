using DezoMesh;
using Packer;
using Packer.Art;

namespace Content.App;

/// <summary>Makes drawings into animations.</summary>
static class FlipBook
{
    /// <summary>A flip-book of the groups "name-0", "name-1" and so on, each in one piece.</summary>
    public static MeshAnimation Of(Workbench bench, ArtSheet sheet, string name, int framesPerSecond) =>
        Of(name, framesPerSecond, [sheet.Frames(name).Select(bench.Whole)]);

    /// <summary>A flip-book with a list of meshes for each layer, from the back to the front.</summary>
    public static MeshAnimation Of(string name, int framesPerSecond, IEnumerable<IEnumerable<Mesh?>> layers)
    {
        MeshAnimation book = Author.Data<MeshAnimation>(name);
        book.Layers = [.. layers.Select(layer => new MeshAnimationLayer { Meshes = [.. layer] })];
        book.Frames = [.. Enumerable.Range(0, book.Layers[0].Meshes.Length).Select(frame => new MeshAnimationFrame { Meshes = [.. book.Layers.Select(layer => layer.GetMesh(frame))] })];
        book.FramesPerSecond = framesPerSecond;
        book.PixelsPerMeter = 100;
        book.Version = name;
        return book;
    }

    public static MeshAnimator Play(SceneObject on, MeshAnimation book, bool isLoop)
    {
        Author.Add<MeshAnimationSource>(on).Animation = book;
        MeshAnimator player = Author.Add<MeshAnimator>(on);
        (player.IsLoop, player.AutoPlay) = (isLoop, isLoop);
        return player;
    }
}
