using DezoApp;
using DezoApp.Content;
using DezoApp.Project;
using DezoMesh;
using DezoTouch;
using Packer;
using Packer.Art;

namespace Content.App;

/// <summary>
/// The paper theatre with its three small stages. Nothing in it stands quite still, and whatever is touched answers.
/// </summary>
sealed class TitleScene(Workbench bench)
{
    /// <summary>The place and the scale of the flying game's own flyer on the title's stage, seen from the joint of the drawn one that it replaces.</summary>
    public static readonly Vector2 FlyerPlace = new(0.05f, -0.55f), FlyerScale = new(-1.25f, 1.25f);

    public const string Flyer = "flyer-idle";
    const string Wings = "content/app/title/Wings.asset";

    /// <summary>What the footlights play, from the left.</summary>
    static readonly string[] s_Tones = ["do", "re", "mi", "so", "la"];

    /// <summary>Where the picture hangs that leads to the painting table: there the wall is free on every screen. In the other corner hangs what speaks of other titles.</summary>
    static readonly Vector2 s_Painting = new(1.04f, -0.3f);

    readonly ArtSheet m_Drawing = bench.Drawing("title");

    public static void AddTo(Workbench bench, string path)
    {
        bench.Data(Wings, () => FlipBook.Of(bench, bench.Drawing("flyer"), Flyer, 14));
        bench.Scene(path, () => [new TitleScene(bench).Build()]);
    }

    SceneObject Build()
    {
        SceneObject scene = Author.Object("title");
        HubSceneController hub = Author.Add<HubSceneController>(scene);
        hub.Project = Author.Asset<ProjectInfo>(Shell.Project);
        hub.Music = Author.Asset<SoundClip>("content/sounds/title.ogg");
        Camera camera = StageSet.AddCamera(scene, "#D9E9DF");
        SceneObject sheet = StageSet.AddSheet(scene);
        StageSet.AddRoom(bench, sheet, camera);
        SceneObject theatre = bench.Place(m_Drawing["theatre"], sheet);
        StirCloth(theatre);
        StirMeadow(theatre);
        StirCrew(theatre);
        StirFlight(theatre);
        WakeStar(theatre, camera);
        AddStage(theatre, "hub-meadow", camera, "voice-hedgehog-hello", Shell.Stages[0], new(0.5f, -0.5f));
        AddStage(theatre, "hub-crew", camera, "voice-child-hello", Shell.Stages[1], new(0, -0.4f));
        AddStage(theatre, "hub-flight", camera, "wing-flap", Shell.Stages[2], new(-0.5f, -0.7f));
        AddPainting(sheet, camera);
        AddAnswers(sheet, camera);
        return scene;
    }

    public static void StirCloth(SceneObject theatre)
    {
        theatre.Part("curtain-left").Sway(0.5f, 5.3f);
        theatre.Part("curtain-right").Sway(-0.5f, 4.7f);
        theatre.Part("curtain-left-tassel").Sway(5, 2.9f);
        theatre.Part("curtain-right-tassel").Sway(-5, 3.3f);
        for (int i = 0; i < 7; i++)
        {
            theatre.Part($"valance-{i}").Sway(0.7f, 3.4f + i * 0.37f);
            theatre.Part($"footlights-{i}-glow").Breathe(6, 2 + i * 0.3f);
        }
    }

    /// <summary>Lets what only stands around give under the finger, too.</summary>
    public static void AddAnswers(SceneObject sheet, Camera camera)
    {
        sheet.Part("curtain-left").Bounces(4).Answers(camera, "tap").Priority = -1;
        sheet.Part("curtain-right").Bounces(4).Answers(camera, "tap").Priority = -1;
        for (int i = 0; i < 7; i++)
        {
            TouchArea lamp = sheet.Part($"footlights-{i}").Bounces(25).Answers(camera, "tap");
            lamp.Priority = 1;
            lamp.Find<TouchAnswer>()!.Voices = [Author.Asset<SoundClip>($"content/sounds/option-{s_Tones[i % s_Tones.Length]}.ogg")];
        }
        sheet.AnswersEverywhere();
    }

    static void StirMeadow(SceneObject theatre)
    {
        theatre.Part("hub-meadow-glow").Breathe(1, 4);
        theatre.Part("hub-meadow-kite").Sway(9, 3.1f, bob: 0.09f).Bounces(25);
        theatre.Part("hub-meadow-tree").Sway(2, 4.3f);
        theatre.Part("hub-meadow-cloud").Sway(0, 7, bob: 0.05f);
        theatre.Part("hub-meadow-sun").Breathe(4, 3);
        theatre.Part("hub-meadow-ball-turn").Sway(8, 3.7f).Bounces(20);
        theatre.Part("hub-meadow-snail-horn-left").Sway(7, 1.9f);
        theatre.Part("hub-meadow-snail-horn-right").Sway(7, 2.3f);
        theatre.Part("hub-meadow-snail-shell").Bounces(15);
        theatre.Part("hub-meadow-tower-block-top").Sway(2, 2.7f).Bounces(20);
        AddBlink(theatre, "hub-meadow-snail-face", "hub-meadow-snail-eye");
    }

    static void StirCrew(SceneObject theatre)
    {
        theatre.Part("hub-crew-glow").Breathe(1, 4.4f);
        theatre.Part("hub-crew-dress").Sway(3, 3.4f).Bounces(10);
        theatre.Part("hub-crew-jumper").Sway(-3, 3.9f).Bounces(10);
        theatre.Part("hub-crew-child").Sway(1.5f, 3.6f);
        theatre.Part("hub-crew-crown").Sway(3, 3.6f, bob: 0.015f).Bounces(25);
        theatre.Part("hub-crew-hat").Bounces(15);
        theatre.Part("hub-crew-boots").Bounces(15);
        AddBlink(theatre, "hub-crew-child", "hub-crew-child-eye-left", "hub-crew-child-eye-right");
    }

    /// <summary>Moves what is on the stage of the flying game. The flyer is the one that the child will fly with.</summary>
    static void StirFlight(SceneObject theatre)
    {
        theatre.Part("hub-flight-glow").Breathe(1, 3.7f);
        // The cords stay with the theatre when the stage steps forward, and still end behind it.
        SceneObject cords = theatre.Part("hub-flight-cords"), stage = theatre.Part("hub-flight");
        cords.Transform.SetParent(stage.Transform.Parent);
        cords.Transform.SiblingIndex = stage.Transform.SiblingIndex;
        theatre.Part("hub-flight-cloud-far").Sway(0, 6, bob: 0.05f);
        for (int i = 1; i <= 3; i++)
            theatre.Part($"hub-flight-star-{i}").Breathe(30, 1.3f + i * 0.4f);
        SceneObject flyer = theatre.Part("hub-flight-flyer");
        foreach (Transform part in flyer.Transform.Children.ToArray())
            part.SceneObject.DestroyNow();
        flyer.Sway(4, 2.6f, bob: 0.12f);
        SceneObject body = Author.Object("body", flyer).Bounces(20);
        (body.Transform.LocalPosition, body.Transform.LocalScale) = (new(FlyerPlace, 0), new(FlyerScale, 1));
        FlipBook.Play(body, Author.Asset<MeshAnimation>(Wings), isLoop: true);
    }

    public static void WakeStar(SceneObject theatre, Camera camera)
    {
        SceneObject star = theatre.Part("star").Bounces(20);
        Swing swing = Author.Add<Swing>(star);
        swing.Push = 260;
        swing.Sway = 4;
        swing.SwaySeconds = 3.2f;
        AddBlink(theatre, "star", "star-eye-left", "star-eye-right");
        star.Answers(camera, "chime-star").Priority = 1;
    }

    static void AddBlink(SceneObject theatre, string face, params string[] eyes) =>
        Author.Add<Blink>(theatre.Part(face)).Eyes = [.. eyes.Select(eye => theatre.Part(eye).Transform)];

    /// <summary>A picture with a crayon, on a cord beside the theatre: it leads to the table where such pictures are made. When it steps forward, its cord comes along.</summary>
    void AddPainting(SceneObject sheet, Camera camera)
    {
        ArtSheet art = bench.Drawing("painting");
        ArtPart place = art["place"]["place-line"]["line-place-4"], crayon = art["place"]["crayon-red"];
        SceneObject hanging = Author.Object("painting", sheet).At(s_Painting, size: 1.35f);
        Author.Add<ComeDown>(hanging).Camera = camera;
        SceneObject cord = bench.Place(m_Drawing["painting-cord"], hanging).At(default, size: 1);
        SceneObject picture = Author.Object("hub-painting", cord).Sway(3, 3.9f).Bounces(12);
        bench.PlaceWhole(place["line-photo-4"], picture);
        bench.PlaceWhole(place["line-peg-4"], picture);
        SceneObject red = bench.PlaceWhole(crayon, picture).At(new(-0.34f, -0.98f), size: 0.5f);
        red.Transform.LocalAngles = new(0, 0, -52);
        AddStage(picture, cord, camera, "colour-drop", Shell.Aside, new(0.9f, -0.5f));
    }

    static void AddStage(SceneObject theatre, string name, Camera camera, string voice, string content, Vector2 way)
    {
        SceneObject stage = theatre.Part(name).Bounces(5);
        AddStage(stage, stage, camera, voice, content, way);
    }

    /// <param name="whole">What steps forward when the stage is chosen: the stage with all that holds it.</param>
    static void AddStage(SceneObject stage, SceneObject whole, Camera camera, string voice, string content, Vector2 way)
    {
        stage.Answers(camera, voice);
        StepForward step = Author.Add<StepForward>(whole);
        (step.Way, step.IsEnabled) = (way, false);
        Author.Add<HubStage>(stage).ContentInfo = Author.Asset<ContentInfo>(Contents.InfoOf(content));
    }
}
