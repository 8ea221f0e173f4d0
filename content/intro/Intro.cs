using System.Xml.Linq;
using DezoMesh;
using Packer;
using Packer.Art;

namespace Content.Intro;

/// <summary>
/// The film that the game begins with, as a flip-book of 3 seconds. Its last frame is the first picture of the title. It runs in
/// step with its jingle when both begin together.
/// </summary>
sealed class Intro : IContent
{
    public const string Film = "content/intro/Intro.asset", Jingle = "content/sounds/intro-jingle.ogg";

    /// <summary>Drawings that are seen for so many frames are as fine as any. Outlines of all others may stray by some pixels.</summary>
    const int LongLook = 3;
    const double MovingTolerance = 0.35;

    /// <summary>The middle of the picture is the origin of the film.</summary>
    static readonly Vector2 s_Size = new(1280, 800);

    public void AddTo(Workbench bench) => bench.Data(Film, () => Build(bench));

    /// <summary>
    /// Puts the film around the middle of the scene, where a camera that shows 12.8 by 8 units, or more, sees all of it. The wall
    /// runs on past the edges.
    /// </summary>
    public static MeshAnimator Place(SceneObject scene)
    {
        SceneObject film = Author.Object("film", scene);
        Author.Add<MeshAnimationSource>(film).Animation = Author.Asset<MeshAnimation>(Film);
        return Author.Add<MeshAnimator>(film);
    }

    static MeshAnimation Build(Workbench bench)
    {
        IntroFilm film = new(bench.DrawingSource("title"), bench.DrawingSource("intro"));
        List<XElement> drawn = [];
        string?[][] layers = [.. film.Layers.Select(layer => DrawFrames(layer, drawn))];
        ArtSheet sheet = bench.Draw("content/intro/film.svg", Sketch.ToDrawing(drawn));
        Mesh?[][] meshes = [.. layers.Select(layer => Array.ConvertAll(layer, name => name is null ? null : sheet[name].Mesh))];

        MeshAnimation animation = Author.Data<MeshAnimation>("Intro");
        animation.Frames = [.. Enumerable.Range(0, IntroFilm.FrameCount).Select(frame => new MeshAnimationFrame { Meshes = [.. meshes.Select(layer => layer[frame])] })];
        animation.Layers = [.. meshes.Select(static layer => new MeshAnimationLayer { Meshes = layer })];
        (animation.FramesPerSecond, animation.PixelsPerMeter) = (IntroFilm.FramesPerSecond, 100);
        (animation.ContentSize, animation.AnchorPoint) = (s_Size, new(0.5f, 0.5f));
        // The time of packing would give other bytes each time.
        animation.Version = "Intro";
        return animation;
    }

    /// <summary>The name of each frame's drawing, or none where it is empty. What looks the same is drawn once.</summary>
    static string?[] DrawFrames(FilmLayer layer, List<XElement> drawn)
    {
        string?[] names = new string?[IntroFilm.FrameCount];
        foreach (IGrouping<string, (Sketch Drawing, int Frame)> same in Enumerable.Range(0, names.Length)
            .Select(frame => (Drawing: layer.Draw((float)frame / IntroFilm.FramesPerSecond).Move(-s_Size / 2), frame))
            .GroupBy(static drawing => string.Concat(drawing.Drawing.ToGroup("").Elements())))
        {
            if (same.Key == "")
                continue;
            (Sketch drawing, int first) = same.First();
            // Nobody sees how fine a curve is that is gone after a moment.
            drawn.Add((same.Count() < LongLook ? Scissors.Coarse(drawing, MovingTolerance) : drawing).ToGroup($"{layer.Name}-{first}"));
            foreach ((_, int frame) in same)
                names[frame] = $"{layer.Name}-{first}";
        }
        return names;
    }
}
