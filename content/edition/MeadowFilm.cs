using System.Xml.Linq;
using Content.App;
using Content.Intro;
using DezoApp;
using DezoMesh;
using Packer;

namespace Content.Edition;

/// <summary>
/// The film that the edition begins with: the star finds the meadow on the stage. Its last frame is the first picture of the title.
/// </summary>
sealed class MeadowFilm : IContent
{
    public const string Path = "content/edition/Film.asset";

    /// <summary>Where the sets of the stage stand up, in pixels of the picture: behind the stage's front edge.</summary>
    static readonly Vector2 s_Foot = new(640, 700);

    /// <summary>What comes to stand in the theatre, from the back to the front. The meadow gets its colours last.</summary>
    static readonly FilmStage[] s_Stages = [new("stage-meadow", Roof: 2), new("stage-sign", Roof: 0, Hangs: true), new("stage-friends", Roof: 1)];

    public void AddTo(Workbench bench) => bench.Data(Path, () => Film.Build(bench, "meadow-film", DrawTitle(bench), s_Stages));

    /// <summary>
    /// Adds the name of the game to the film, which can't bring it, since each language has its own. It is there when the star has reached
    /// its place.
    /// </summary>
    public static void AddName(Workbench bench, SceneObject scene, MeshAnimator film)
    {
        SceneObject place = Author.Object("name place", StageSet.AddSheet(scene));
        place.Transform.LocalPosition = new(TitlePage.NamePlace.X / 100, -TitlePage.NamePlace.Y / 100, 0);
        FilmInset inset = Author.Add<FilmInset>(Lettering.AddName(bench, place, TitlePage.NameSize / 100));
        (inset.Film, inset.FirstFrame) = (film, (int)(StarDance.Arrives * Reel.FramesPerSecond));
    }

    /// <summary>The theatre's title with other sets on its stage.</summary>
    static XElement DrawTitle(Workbench bench)
    {
        XElement title = bench.DrawingSource("title"), own = bench.DrawingSource("edition-title");
        // It only rises on the title.
        Sketch.Group(own, "ornament-sun").Remove();
        Vector2 foot = s_Foot - Sketch.PlaceOf(title, "theatre");
        Sketch.Group(title, "theatre").Add(
            Stand("stage-meadow", "sky", "cloud-left", "cloud-right", "hills-far", "tree-left", "tree-middle", "tree-right", "hills-near", "windmill", "hut", "lawn"),
            Stand("stage-sign", "title-sign", "ornament"),
            Stand("stage-friends", "play-rest", "bear", "rabbit", "hedgehog"));
        return title;

        XElement Stand(string name, params string[] parts)
        {
            XElement stage = Sketch.Empty.ToGroup(name);
            stage.SetAttributeValue("transform", $"translate({foot.X} {foot.Y})");
            stage.Add(parts.Select(part => Sketch.Placed(own, part).Move(-s_Foot).ToGroup($"{name}-{part}")));
            return stage;
        }
    }
}
