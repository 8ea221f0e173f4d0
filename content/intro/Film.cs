using System.Xml.Linq;
using Content.App;
using DezoMesh;
using DezoMesh.Audio;
using Packer;

namespace Content.Intro;

/// <summary>
/// What the game begins with, as a flip-book of four seconds. Its last frame is the first picture of the title. It runs
/// in step with its jingle when both begin together.
/// </summary>
sealed class Film : IContent
{
    public const string Path = "content/intro/Film.asset", Jingle = "content/sounds/intro-jingle.ogg";

    const float PixelsPerUnit = 100;

    /// <summary>The size of the picture, in pixels. Its middle is the origin of the film.</summary>
    static readonly Vector2 s_Size = new(1280, 800);

    /// <summary>What comes to stand in the theatre, from the back to the front.</summary>
    static readonly FilmStage[] s_Stages = [new("hub-meadow", Roof: 0), new("hub-flight", Roof: 2, Hangs: true), new("hub-crew", Roof: 1)];

    public void AddTo(Workbench bench) => bench.Data(Path, () => Build(bench, "film", DrawingOfTitle(bench), s_Stages));

    /// <summary>
    /// Puts the film around the middle of the scene, where a camera that shows 12.8 by 8 units, or more, sees all of it. The wall
    /// runs on past the edges.
    /// </summary>
    public static MeshAnimator Place(SceneObject scene, string path)
    {
        SceneObject film = Author.Object("film", scene);
        Author.Add<MeshAnimatorAudioObserver>(film);
        return FlipBook.Play(film, Author.Asset<MeshAnimation>(path), isLoop: false);
    }

    /// <param name="title">The drawing with which it ends.</param>
    /// <param name="stages">What comes to stand in the theatre, from the back to the front.</param>
    public static MeshAnimation Build(Workbench bench, string name, XElement title, IEnumerable<FilmStage> stages)
    {
        FilmDrawing film = new(title, bench.DrawingSource("intro"), stages);
        MeshAnimation book = Reel.Of(bench, name, FilmDrawing.FrameCount, s_Size / 2, film.Layers);
        (book.ContentSize, book.AnchorPoint) = (s_Size, new(0.5f, 0.5f));
        // The jingle only rings on when the star fits into its place.
        book.Frames[(int)(StarDance.Arrives * Reel.FramesPerSecond)].AudioClips = [Author.Asset<SoundClip>("content/sounds/pop-1.ogg")];
        return book;
    }

    /// <summary>The drawing of the title as the title shows it: with the flyer of the sky in place of its own.</summary>
    static XElement DrawingOfTitle(Workbench bench)
    {
        XElement title = bench.DrawingSource("title");
        Vector2 place = TitleScene.FlyerPlace * PixelsPerUnit, scale = TitleScene.FlyerScale;
        Sketch flyer = Sketch.Of(bench.DrawingSource("flyer"), $"{TitleScene.Flyer}-0").Stretch(scale.X, scale.Y).Move(new(place.X, -place.Y));
        Sketch.Group(title, "hub-flight-flyer").ReplaceNodes(flyer.ToGroup("").Elements());
        return title;
    }
}
