using Content.Intro;
using DezoApp;
using DezoCore.Scenes;
using DezoMesh;
using Packer;

namespace Content.App;

static class IntroScene
{
    const string Skip = "content/intro/Skip.template";

    /// <param name="next">The path of the scene that follows: each edition has a title of its own.</param>
    /// <param name="film">The path of the film, which ends with the first picture of that scene.</param>
    /// <param name="addInsets">Adds what stands before the film.</param>
    public static void AddTo(Workbench bench, string path, string next, string film = Film.Path, Action<SceneObject, MeshAnimator>? addInsets = null)
    {
        if (bench.Find(Skip) is null)
            bench.Template(Skip, static () => Author.Add<FilmFade>(Author.Object("skip")).SceneObject);
        bench.Scene(path, () => [Build(bench, new(bench.GuidOf(next)), film, addInsets)]);
    }

    static SceneObject Build(Workbench bench, SceneReference next, string film, Action<SceneObject, MeshAnimator>? addInsets)
    {
        SceneObject scene = Author.Object("intro");
        Camera camera = StageSet.AddCamera(scene, "#D9E9DF");
        IntroSceneController controller = Author.Add<IntroSceneController>(scene);
        MeshAnimator animator = controller.IntroAnimator = Film.Place(scene, film);
        // The layers that the film begins with: the room, and what stands beside the theatre. The others are made when it plays.
        MeshAnimatorLayer.CreateLayer(animator.Transform, 0, bench.Paper);
        for (int i = 0; i < StageSet.Beside.Length; i++)
            StageSet.ShowWhole(bench.Drawing("title")[StageSet.Beside[i]], MeshAnimatorLayer.CreateLayer(animator.Transform, i + 1, bench.Paper).SceneObject, camera);
        addInsets?.Invoke(scene, animator);
        (controller.NextScene, controller.ShouldPreloadNextScene) = (next, true);
        controller.BrandAudio = Author.Asset<SoundClip>(Film.Jingle);
        controller.CustomTransition = Author.Asset<SceneObject>(Skip);
        return scene;
    }
}
