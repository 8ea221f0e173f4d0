/*
 * Builds the scene in which the film plays once: a camera, a sheet, and on it a player for the
 * asset at Film, which a controller receives together with the next scene and the jingle. The
 * packed film must therefore be stored under that path.
 */
using DezoApp;
using DezoCore.Scenes;
using DezoMesh;

namespace Content.App.Intro;

static class IntroScene
{
    public const string Film = "content/app/intro/Film.asset";

    public static SceneObject Build(SceneReference next)
    {
        SceneObject scene = Author.Object("intro");
        StageSet.AddCamera(scene, "#93A9B4");
        SceneObject sheet = StageSet.AddSheet(scene);
        MeshAnimator player = FlipBook.Play(sheet, Author.Asset<MeshAnimation>(Film), isLoop: false);
        IntroSceneController controller = Author.Add<IntroSceneController>(scene);
        (controller.IntroAnimator, controller.NextScene, controller.ShouldPreloadNextScene) = (player, next, true);
        controller.BrandAudio = Author.Asset<SoundClip>("content/sounds/intro-jingle.ogg");
        return scene;
    }
}
