using DezoApp;
using DezoMesh;
using Packer;

namespace Content.App.Intro;

static class IntroScene
{
    public const string Film = "content/app/intro/Film.asset";

    public static SceneObject Build()
    {
        SceneObject scene = Author.Object("intro");
        StageSet.AddCamera(scene, "#93A9B4");
        SceneObject sheet = StageSet.AddSheet(scene);
        Author.Add<MeshAnimationSource>(sheet).Animation = Author.Asset<MeshAnimation>(Film);
        MeshAnimator player = Author.Add<MeshAnimator>(sheet);
        IntroSceneController controller = Author.Add<IntroSceneController>(scene);
        controller.IntroAnimator = player;
        controller.BrandAudio = Author.Asset<SoundClip>("content/sounds/intro-jingle.ogg");
        return scene;
    }
}
