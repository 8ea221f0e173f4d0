using DezoApp;
using DezoLayout;
using Packer;

namespace Content.App;

/// <summary>The button in the corner of a content that leads home when it is tapped twice.</summary>
static class HomeButtonTemplate
{
    /// <param name="isShownByScene">Whether the scene's own controller shows the button and gives it its use.</param>
    public static void AddTo(Workbench bench, SceneObject scene, bool isShownByScene = false)
    {
        SceneObject home = Author.Object("home button", scene);
        home.Transform.LocalPosition = new(0, 60, 0);
        HomeButton button = Author.Add<HomeButton>(home);
        HomeButtonVoice voice = Author.Add<HomeButtonVoice>(home);
        (voice.Question, voice.Answer) = (Author.Asset<SoundClip>("content/sounds/home-arm-1.ogg"), Author.Asset<SoundClip>("content/sounds/home-go-1.ogg"));
        if (isShownByScene)
            button.StartHidden = true;
        else
            Author.Add<ProjectHomeButtonHandler>(home);

        (SceneObject meshes, Camera camera) = CornerButton.AddPlace(home, Anchor.Alignments.TopLeft);
        AddIcon(bench, meshes, "Home", "button-home");
        AddIcon(bench, meshes, "Confirm", "button-tick").IsActive = false;
        CornerButton.AddTouch(meshes, camera);
    }

    static SceneObject AddIcon(Workbench bench, SceneObject meshes, string name, string drawing)
    {
        SceneObject icon = Author.Object(name, meshes);
        SceneObject drawn = bench.PlaceWhole(bench.Drawing("interface")[drawing], icon.Bounces(30));
        (drawn.Transform.LocalPosition, drawn.Transform.LocalScale) = (default, new(CornerButton.Size, CornerButton.Size, 1));
        return icon;
    }
}
