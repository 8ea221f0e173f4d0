using DezoApp;
using Packer;
using Stagehand.UI;

namespace Content.App;

/// <summary>The pinwheel that turns while something is loading, with a percentage below it.</summary>
static class Spinner
{
    const string Wheel = "content/app/spinner/Wheel.asset", Template = "content/app/spinner/Spinner.template";

    /// <summary>By which the game knows it.</summary>
    const string Guid = "b83dfc0a5ad994b9d9f343a791779993";

    public static void AddTo(Workbench bench)
    {
        bench.Data(Wheel, () => FlipBook.Of(bench, bench.Drawing("interface"), "spinner", 15));
        bench.Template(Template, Build, Guid);
    }

    static SceneObject Build()
    {
        SceneObject spinner = Author.Object("spinner");
        Author.Add<LoadingSpinner>(spinner);
        // Out of sight of the scene's own camera.
        spinner.Transform.LocalPosition = new(0, 100, 0);
        SceneObject eye = Author.Object("camera", spinner);
        eye.Transform.LocalPosition = new(0, 0, -10);
        Camera camera = Author.Add<Camera>(eye);
        (camera.Clear, camera.Depth) = (CameraClear.Depth, 50);

        SceneObject wheel = Author.Object("wheel", spinner);
        wheel.Transform.LocalScale = new(1.9f, 1.9f, 1);
        FlipBook.Play(wheel, Author.Asset<DezoMesh.MeshAnimation>(Wheel), isLoop: true);
        AddPercentage(spinner, camera);
        return spinner;
    }

    static void AddPercentage(SceneObject spinner, Camera camera)
    {
        SceneObject sheet = Author.Object("sheet", spinner);
        Canvas canvas = Author.Add<Canvas>(sheet);
        (canvas.Space, canvas.Camera) = (CanvasSpace.Scene, camera);
        sheet.Transform.LocalPosition = new(0, -1.75f, 0);
        sheet.Transform.LocalScale = new(0.01f, 0.01f, 1);
        sheet.Transform.Size = new(300, 80);
        SceneObject text = Author.Object("percentage", sheet);
        Label label = Author.Add<Label>(text);
        label.Settings = new() { Size = 54, Style = FontStyle.Bold, Alignment = TextAlignment.MiddleCenter };
        (label.Color, label.Text) = (Color.Parse("#FFF6E4"), "0%");
        text.Transform.Stretch();
    }
}
