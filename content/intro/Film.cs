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
        MeshAnimation book = Reel.Of(bench, "film", FilmDrawing.FrameCount, s_Size / 2, film.Layers);
        (book.ContentSize, book.AnchorPoint) = (s_Size, new(0.5f, 0.5f));
        // The jingle only rings on when the star fits into its place.
        book.Frames[(int)(StarDance.Arrives * Reel.FramesPerSecond)].AudioClips = [Author.Asset<SoundClip>("content/sounds/pop-1.ogg")];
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
}
