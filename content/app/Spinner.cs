using Content.Intro;
using DezoApp;
using DezoMesh;
using Packer;
using Stagehand.UI;

namespace Content.App;

/// <summary>What is seen while something is loading: the little star and its snail. After a while a percentage stands above them.</summary>
static class Spinner
{
    public const string Template = "content/app/spinner/Spinner.template";

    /// <summary>The GUID by which the game knows the spinner.</summary>
    const string Guid = "b83dfc0a5ad994b9d9f343a791779993";

    /// <summary>How high the star and its snail stand, in scene units, and how much larger they are than drawn. They are before the curtain, near the lower edge of the screen.</summary>
    const float Ground = -3.4f, Size = 1.6f;

    public static void AddTo(Workbench bench) => bench.Template(Template, Build, Guid);

    static SceneObject Build()
    {
        SceneObject spinner = Author.Object("spinner");
        Author.Add<LoadingSpinner>(spinner);
        // Out of sight of the scene's own camera.
        spinner.Transform.LocalPosition = new(0, 100, 0);
        SceneObject stage = Author.Object("stage", spinner);
        WaitingStar star = Author.Add<WaitingStar>(stage);
        star.Screen = AddCamera(stage, "screen");
        // In front of the fades between scenes.
        star.Screen.Clear = CameraClear.Nothing;
        star.Screen.Depth = 105;
        star.Screen.Layers = 0;
        star.Eye = AddCamera(stage, "eye");
        (star.Eye.Background, star.Eye.IsEnabled) = (Color.Clear, false);
        Author.Add<ViewFit>(star.Eye.SceneObject).Hold = 0;

        star.Winding = AddStar(stage, "winding", StarMoments.Winding, isLoop: true);
        star.Off = AddStar(stage, "off", StarMoments.Off, isLoop: false);
        star.Off.SceneObject.IsActive = false;
        star.Number = AddPercentage(stage, star.Eye);
        return spinner;
    }

    static Camera AddCamera(SceneObject stage, string name)
    {
        SceneObject eye = Author.Object(name, stage);
        eye.Transform.LocalPosition = new(0, 0, -10);
        return Author.Add<Camera>(eye);
    }

    static MeshAnimator AddStar(SceneObject stage, string name, string book, bool isLoop)
    {
        // The two together stand in the middle.
        SceneObject star = Author.Object(name, stage).At(new(-0.52f * Size, Ground), Size);
        return FlipBook.Play(star, Author.Asset<MeshAnimation>(book), isLoop);
    }

    static Label AddPercentage(SceneObject stage, Camera camera)
    {
        SceneObject sheet = Author.Object("sheet", stage);
        Canvas canvas = Author.Add<Canvas>(sheet);
        (canvas.Space, canvas.Camera) = (CanvasSpace.Scene, camera);
        sheet.Transform.LocalPosition = new(0, Ground + 3.9f, 0);
        sheet.Transform.LocalScale = new(0.01f, 0.01f, 1);
        sheet.Transform.Size = new(300, 60);
        SceneObject text = Author.Object("percentage", sheet);
        Label label = Author.Add<Label>(text);
        label.Settings = new() { Size = 34, Style = FontStyle.Bold, Alignment = TextAlignment.MiddleCenter };
        (label.Color, label.Text) = (Color.Parse("#FFF6E4").WithAlpha(0), "0%");
        text.Transform.Stretch();
        return label;
    }
}
