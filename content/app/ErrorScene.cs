using Content.Intro;
using DezoApp;
using DezoApp.Project;
using DezoLocalization;
using DezoMesh;
using DezoMesh.Audio;
using Packer;
using Packer.Art;
using Stagehand.UI;

namespace Content.App;

/// <summary>
/// The workshop behind the stage, with a patched curtain and a sign. The little star is sorry, mends what is broken, and shows
/// it; meanwhile there is glue and tape to play with.
/// </summary>
static class ErrorScene
{
    /// <summary>Units of the sheet with the text and the buttons in one scene unit.</summary>
    const float Density = 100;

    /// <summary>How much larger the star is than in its poses.</summary>
    const float StarSize = 1.3f;

    public static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("error");
        NavigateToErrorSceneController controller = Author.Add<NavigateToErrorSceneController>(scene);
        controller.m_LocalizedStringReference = Author.Asset<LocalizedStringReference>("content/texts/Resources/DezoApp/Strings.asset");
        controller.m_TextHighlightColor = Color.Parse("#D9583B");
        SoundSource sigh = Author.Add<SoundSource>(scene);
        (sigh.Clip, sigh.PlaysOnWake) = (Author.Asset<SoundClip>("content/sounds/error-soft-1.ogg"), true);

        Camera camera = StageSet.AddCamera(scene, "#D9E9DF");
        StageSet.AddEmptyTheatre(bench, StageSet.AddSheet(scene), camera, theatre => FillStage(bench, theatre, camera, controller));
        scene.AnswersEverywhere();
        return scene;
    }

    static void FillStage(Workbench bench, SceneObject theatre, Camera camera, NavigateToErrorSceneController controller)
    {
        // Drawn in its place on the screen, and not in the theatre.
        SceneObject workshop = Author.Object("workshop", theatre);
        workshop.Transform.LocalPosition = -theatre.Transform.LocalPosition;
        foreach (ArtPart part in bench.Drawing("star")["error"].Parts)
        {
            if (part.Name == "error-star")
                AddStar(workshop, part, camera);
            else
                bench.Place(part, workshop);
        }
        workshop.Part("error-curtain").Sway(0.4f, 6);
        SceneObject sign = workshop.Part("error-sign").Sway(0.6f, 4);
        AddSheet(bench, sign, camera, controller);
        AddTools(workshop, camera);
    }

    static void AddStar(SceneObject workshop, ArtPart drawn, Camera camera)
    {
        SceneObject star = Author.Object("star", workshop).At(drawn.Position, StarSize);
        Author.Add<MeshAnimatorAudioObserver>(star);
        FlipBook.Play(star, Author.Asset<MeshAnimation>(StarMoments.Sorry), isLoop: false).AutoPlay = true;
        star.Bounces().Answers(camera, "chime-star");
    }

    static void AddTools(SceneObject workshop, Camera camera)
    {
        foreach ((string name, string sound) in ((string, string)[])[("spool", "land-wood"), ("toolbox", "land-metal"), ("glue", "squish"), ("tape", "page"), ("scissors", "land-metal")])
            workshop.Part($"error-{name}").Bounces().Answers(camera, sound);
        foreach (string name in (string[])["glue-brush", "toolbox-hammer", "toolbox-ruler", "toolbox-pencil", "scissors-blade-left"])
            Author.Add<Swing>(workshop.Part($"error-{name}")).Push = 90;
        for (int i = 0; i < 3; i++)
            workshop.Part($"error-curtain-patch-{i}").Bounces().Answers(camera, "tap");
    }

    /// <summary>Adds the text, which hangs on the cord, and the buttons on the lower edge of the board.</summary>
    static void AddSheet(Workbench bench, SceneObject sign, Camera camera, NavigateToErrorSceneController controller)
    {
        SceneObject sheet = Author.Object("sheet", sign);
        Canvas canvas = Author.Add<Canvas>(sheet);
        (canvas.Space, canvas.Camera) = (CanvasSpace.Scene, camera);
        // Nearer than the glue brush, which reaches up to the buttons.
        sheet.Transform.LocalPosition = new(0, 0, -0.1f);
        sheet.Transform.LocalScale = new(1 / Density, 1 / Density, 1);
        sheet.Transform.Size = new(460, 600);
        controller.m_ErrorText = AddText(sheet);
        controller.m_RetryButton = AddButton(bench, sheet, "button-retry", new(-78, -246));
        controller.m_CloseButton = AddButton(bench, sheet, "button-close", new(78, -246));
    }

    static Label AddText(SceneObject sheet)
    {
        SceneObject text = Author.Object("text", sheet);
        Label label = Author.Add<Label>(text);
        label.Settings = new() { HasBestFit = true, MinSize = 20, MaxSize = 34, Alignment = TextAlignment.MiddleCenter, HasEvenLines = true };
        label.Color = Color.Parse("#33384A");
        (text.Transform.Size, text.Transform.AnchoredPosition) = (new(460, 120), new(0, -105));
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
        bench.PlaceWhole(bench.Drawing("interface")[drawing], button).At(default, Density);
        return pressed;
    }
}
