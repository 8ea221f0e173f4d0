using DezoApp;
using DezoApp.Project;
using DezoLocalization;
using Packer;
using Stagehand.UI;

namespace Content.App;

/// <summary>The curtain rises, and there is only a sign, a star that is sorry, and two buttons.</summary>
static class ErrorScene
{
    /// <summary>Units of the sheet with the text and the buttons in one scene unit.</summary>
    const float Density = 100;

    public static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("error");
        NavigateToErrorSceneController controller = Author.Add<NavigateToErrorSceneController>(scene);
        controller.m_LocalizedStringReference = Author.Asset<LocalizedStringReference>("content/texts/Resources/DezoApp/Strings.asset");
        controller.m_TextHighlightColor = Color.Parse("#D9583B");
        SoundSource sigh = Author.Add<SoundSource>(scene);
        (sigh.Clip, sigh.PlaysOnWake) = (Author.Asset<SoundClip>("content/sounds/error-soft-1.ogg"), true);

        Camera camera = StageSet.AddCamera(scene, "#D9E9DF");
        StageSet.AddEmptyTheatre(bench, StageSet.AddSheet(scene), theatre => FillStage(bench, theatre, camera, controller));
        scene.AnswersEverywhere();
        return scene;
    }

    static void FillStage(Workbench bench, SceneObject theatre, Camera camera, NavigateToErrorSceneController controller)
    {
        SceneObject sign = Author.Object("sign", theatre);
        sign.Transform.LocalPosition = new(6.2f, -3.55f, 0);
        Put(bench, "panel-large", sign, default, 1.02f);

        SceneObject sheet = Author.Object("sheet", sign);
        Canvas canvas = Author.Add<Canvas>(sheet);
        (canvas.Space, canvas.Camera) = (CanvasSpace.Scene, camera);
        sheet.Transform.LocalScale = new(1 / Density, 1 / Density, 1);
        sheet.Transform.Size = new(570, 360);
        controller.m_ErrorText = AddText(sheet);
        controller.m_CloseButton = AddButton(bench, sheet, "button-close", new(-90, -175));
        controller.m_RetryButton = AddButton(bench, sheet, "button-retry", new(90, -175));

        SceneObject star = Author.Object("star", theatre);
        star.Transform.LocalPosition = new(2.75f, -5.55f, 0);
        star.Transform.LocalScale = new(1.45f, 1.45f, 1);
        Put(bench, "intro", "intro-4-star", star, default, 1).Sway(2, 3);
    }

    static Label AddText(SceneObject sheet)
    {
        SceneObject text = Author.Object("text", sheet);
        Label label = Author.Add<Label>(text);
        label.Settings = new() { HasBestFit = true, MinSize = 22, MaxSize = 34, Alignment = TextAlignment.MiddleCenter };
        label.Color = Color.Parse("#33384A");
        text.Transform.Stretch(36);
        text.Transform.OffsetMin = new(36, 90);
        return label;
    }

    static Button AddButton(Workbench bench, SceneObject sheet, string drawing, Vector2 place)
    {
        SceneObject button = Author.Object(drawing, sheet);
        Author.Add<TouchShield>(button);
        Button pressed = Author.Add<Button>(button);
        Author.Add<ControlLook>(button);
        Author.Add<TouchAnswer>(button).Voices = StageSet.Takes("button");
        (button.Transform.Size, button.Transform.AnchoredPosition) = (new(140, 140), place);
        Put(bench, drawing, button, default, 1.15f * Density);
        return pressed;
    }

    static SceneObject Put(Workbench bench, string drawing, SceneObject below, Vector2 place, float size) => Put(bench, "interface", drawing, below, place, size);

    static SceneObject Put(Workbench bench, string sheet, string drawing, SceneObject below, Vector2 place, float size)
    {
        SceneObject put = bench.PlaceWhole(bench.Drawing(sheet)[drawing], below);
        (put.Transform.LocalPosition, put.Transform.LocalScale) = (new(place, 0), new(size, size, 1));
        return put;
    }
}
