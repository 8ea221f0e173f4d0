using Content.App;
using DezoApp;
using DezoApp.Pastimes;
using DezoMesh;
using Packer;
using Packer.Art;

namespace Content.Sky;

/// <summary>A piglet with wings above a spring landscape. It flies after the finger, and the land goes by.</summary>
sealed class Sky : IContent
{
    const string Wings = "content/sky/Wings.asset";

    /// <summary>Of the drawing, in scene units; then it repeats.</summary>
    const float Length = 38.4f;

    public void AddTo(Workbench bench)
    {
        Contents.Add<Quillory.ContentInfo>(bench, "sky", "Sky");
        bench.Data(Wings, () => FlipBook.Of(bench, bench.Drawing("flyer"), "flyer-idle", 18));
        bench.Scene("content/sky/Sky.scene", () => [Build(bench)]);
    }

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("sky");
        Author.Add<PastimeSceneController>(scene).Music = Author.Asset<SoundClip>("content/sounds/flight-spring.ogg");
        Camera camera = StageSet.AddCamera(scene, "#CFE8E4");
        // The land has no end to the sides, but one above and below.
        camera.SceneObject.Find<ViewFit>()!.Size = new(0, 8);
        SceneObject land = Author.Object("land", scene);
        SceneObject flyer = Author.Object("flyer", scene);
        FingerFollower follower = Author.Add<FingerFollower>(flyer);
        (follower.Camera, follower.Home) = (camera, new(0, 1));

        (string Name, float Share)[] layers = [("sky", 0.04f), ("far", 0.16f), ("mid", 0.34f), ("trees", 0.62f), ("ground", 1)];
        foreach ((string name, float share) in layers)
            AddScenery(bench, land, bench.Drawing("spring")[$"spring-{name}"], follower, share);

        SceneObject body = Author.Object("body", flyer);
        body.Transform.LocalPosition = new(0, 0.2f, 0);
        body.Transform.LocalScale = new(1.15f, 1.15f, 1);
        FlipBook.Play(body, Author.Asset<MeshAnimation>(Wings), isLoop: true);
        // Whoever calls it hears that it comes.
        scene.AnswersEverywhere("wing-flap");
        HomeButtonTemplate.AddTo(bench, scene);
        return scene;
    }

    /// <summary>Twice, one behind the other, so that there is always some of it ahead.</summary>
    static void AddScenery(Workbench bench, SceneObject land, ArtPart drawing, FingerFollower flyer, float share)
    {
        SceneObject strip = Author.Object(drawing.Name, land);
        PassingScenery passing = Author.Add<PassingScenery>(strip);
        (passing.Flyer, passing.Length, passing.Share, passing.Breeze) = (flyer, Length, share, 0.02f);
        for (int i = 0; i < 2; i++)
            bench.PlaceWhole(drawing, strip).Transform.LocalPosition = new(-Length / 2 - i * Length, 4, 0);
    }
}
