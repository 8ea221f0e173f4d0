using Content.Intro;
using DezoApp;
using DezoCore.Scenes;
using Packer;

namespace Content.App;

static class IntroScene
{
    const string Skip = "content/intro/Skip.template";

    /// <param name="next">Each edition has a title of its own.</param>
    public static void AddTo(Workbench bench, string path, string next)
    {
        if (bench.Find(Skip) is null)
            bench.Template(Skip, static () => Author.Add<FilmFade>(Author.Object("skip")).SceneObject);
        bench.Scene(path, () => [Build(new(bench.GuidOf(next)))]);
    }

    static SceneObject Build(SceneReference next)
    {
        SceneObject scene = Author.Object("intro");
        StageSet.AddCamera(scene, "#D9E9DF");
        IntroSceneController controller = Author.Add<IntroSceneController>(scene);
        (controller.IntroAnimator, controller.NextScene, controller.ShouldPreloadNextScene) = (Film.Place(scene), next, true);
        controller.BrandAudio = Author.Asset<SoundClip>(Film.Jingle);
        controller.CustomTransition = Author.Asset<SceneObject>(Skip);
        return scene;
    }
}
