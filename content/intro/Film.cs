using System.Xml.Linq;
using Content.App;
using DezoMesh;
using DezoMesh.Audio;
using Packer;
using Packer.Art;

namespace Content.Intro;

/// <summary>
/// What the game begins with, as a flip-book of less than three seconds. Its last frame is the first picture of the title. It runs
/// in step with its jingle when both begin together.
/// </summary>
sealed class Film : IContent
{
    public const string Path = "content/intro/Film.asset", Jingle = "content/sounds/intro-jingle.ogg";

    /// <summary>Drawings that are seen for so many frames are as fine as any. Outlines of all others may stray by some pixels.</summary>
    const int LongLook = 3;
    const double MovingTolerance = 0.3;

    const float PixelsPerUnit = 100;

    /// <summary>The middle of the picture is the origin of the film.</summary>
    static readonly Vector2 s_Size = new(1280, 800);

    public void AddTo(Workbench bench) => bench.Data(Path, () => Build(bench));

    /// <summary>
    /// Puts the film around the middle of the scene, where a camera that shows 12.8 by 8 units, or more, sees all of it. The wall
    /// runs on past the edges.
    /// </summary>
    public static MeshAnimator Place(SceneObject scene)
    {
        SceneObject film = Author.Object("film", scene);
        Author.Add<MeshAnimatorAudioObserver>(film);
        return FlipBook.Play(film, Author.Asset<MeshAnimation>(Path), isLoop: false);
    }

    static MeshAnimation Build(Workbench bench)
    {
        FilmDrawing film = new(DrawingOfTitle(bench), bench.DrawingSource("intro"));
        // No layer knows of the others, and each takes its time.
        (string?[] Names, List<XElement> Drawn)[] layers = [.. film.Layers.AsParallel().AsOrdered().Select(DrawFrames)];
        ArtSheet sheet = bench.Draw("content/intro/film.svg", Sketch.ToDrawing(layers.SelectMany(static layer => layer.Drawn)));
        MeshAnimation book = FlipBook.Of("intro", FilmDrawing.FramesPerSecond, layers.Select(layer => layer.Names.Select(name => name is null ? null : sheet[name].Mesh)));
        (book.ContentSize, book.AnchorPoint) = (s_Size, new(0.5f, 0.5f));
        // The jingle is all but over when the star fits into its place.
        book.Frames[(int)(StarDance.Arrives * FilmDrawing.FramesPerSecond)].AudioClips = [Author.Asset<SoundClip>("content/sounds/pop-1.ogg")];
        return book;
    }

    /// <summary>As it is seen there: with the flyer of the sky in place of its own.</summary>
    static XElement DrawingOfTitle(Workbench bench)
    {
        XElement title = bench.DrawingSource("title");
        Vector2 place = TitleScene.FlyerPlace * PixelsPerUnit, scale = TitleScene.FlyerScale;
        Sketch flyer = Sketch.Of(bench.DrawingSource("flyer"), $"{TitleScene.Flyer}-0").Stretch(scale.X, scale.Y).Move(new(place.X, -place.Y));
        Sketch.Group(title, "hub-flight-flyer").ReplaceNodes(flyer.ToGroup("").Elements());
        return title;
    }

    /// <summary>The name of each frame's drawing, or none where it is empty. What looks the same is drawn once.</summary>
    static (string?[] Names, List<XElement> Drawn) DrawFrames(FilmLayer layer)
    {
        string?[] names = new string?[FilmDrawing.FrameCount];
        List<XElement> drawn = [];
        Dictionary<Sketch, string> looks = [];
        foreach (IGrouping<string, (Sketch Drawing, int Frame)> same in Enumerable.Range(0, names.Length)
            .Select(frame => (Drawing: layer.Draw((float)frame / FilmDrawing.FramesPerSecond), frame))
            .GroupBy(drawing => Look(drawing.Drawing)))
        {
            if (same.Key == "")
                continue;
            int first = same.First().Frame;
            Sketch drawing = same.First().Drawing.Move(-s_Size / 2);
            // Nobody sees how fine a curve is that is gone after a moment. But the last frame is compared with the title.
            bool isSeenLong = same.Count() >= LongLook || same.Last().Frame == names.Length - 1;
            drawn.Add((isSeenLong ? drawing : Scissors.Coarse(drawing, MovingTolerance)).ToGroup($"{layer.Name}-{first}"));
            foreach ((_, int frame) in same)
                names[frame] = $"{layer.Name}-{first}";
        }
        return (names, drawn);

        // Many layers give the same sketch again and again.
        string Look(Sketch drawing) => looks.TryGetValue(drawing, out string? known) ? known : looks[drawing] = string.Concat(drawing.ToGroup("").Elements());
    }
}
