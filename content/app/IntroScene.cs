using Content.Intro;
using DezoApp;
using DezoCore.Scenes;

namespace Content.App;

static class IntroScene
{
    public static SceneObject Build(SceneReference next)
    {
        SceneObject scene = Author.Object("intro");
        StageSet.AddCamera(scene, "#D9E9DF");
        IntroSceneController controller = Author.Add<IntroSceneController>(scene);
        (controller.IntroAnimator, controller.NextScene, controller.ShouldPreloadNextScene) = (Film.Place(scene), next, true);
        controller.BrandAudio = Author.Asset<SoundClip>(Film.Jingle);
        return scene;
    }
}
