using Brannock;
using DezoApp;
using DezoTouch;
using DezoUtils;
using Packer;
using Packer.Art;

namespace Content.App;

/// <summary>What the shell's own scenes are built with. Drawings lie so that 1280 by 800 of their units fill a screen of that shape.</summary>
static class StageSet
{
    /// <summary>Parts of the title's drawing, from the back to the front. Those beside the theatre come next, and it stands before them all.</summary>
    public static readonly string[] Room = ["wall", "mobile", "table", "theatre-shadow"];

    /// <summary>Parts of the title's drawing that stand beside the theatre, for wide screens.</summary>
    public static readonly string[] Beside = ["brush-jar", "star-sheet"];

    static readonly Vector3 s_UpperLeft = new(-6.4f, 4, 0);

    /// <summary>Adds a scene's main camera, with that colour behind everything.</summary>
    public static Camera AddCamera(SceneObject scene, string background)
    {
        SceneObject eye = Author.Object("camera", scene);
        eye.Tag = "MainCamera";
        eye.Transform.LocalPosition = new(0, 0, -10);
        Camera camera = Author.Add<Camera>(eye);
        camera.Background = Color.Parse(background);
        Author.Add<ViewFit>(eye);
        return camera;
    }

    /// <summary>Adds an empty sheet in the place of the drawing.</summary>
    public static SceneObject AddSheet(SceneObject scene)
    {
        SceneObject sheet = Author.Object("picture", scene);
        sheet.Transform.LocalPosition = s_UpperLeft;
        return sheet;
    }

    /// <summary>
    /// Adds the room around the theatre. Things hang above it and lie before it that only high windows show, and others stand beside it for
    /// wide ones.
    /// </summary>
    public static void AddRoom(Workbench bench, SceneObject sheet, Camera camera)
    {
        ArtSheet title = bench.Drawing("title");
        foreach (string name in Room)
            bench.Place(title[name], sheet);
        foreach (string name in Beside)
            ShowWhole(title[name], bench.Place(title[name], sheet), camera);
        foreach (Transform hanging in sheet.Part("mobile").Transform.Children)
            hanging.SceneObject.Hangs(camera);
        foreach (Transform lying in sheet.Part("table").Transform.Children)
            lying.SceneObject.Lies(camera);
        sheet.Part("brush-jar").Bounces().Answers(camera, "tap").Priority = -1;
        sheet.Part("star-sheet").Bounces().Answers(camera, "page").Priority = -1;
    }

    /// <summary>Shows a thing only on screens that don't cut it off.</summary>
    /// <param name="drawn">A part that was drawn as far to the side as the thing stands.</param>
    /// <param name="room">How much room the thing needs beside it, in scene units.</param>
    public static void ShowWhole(ArtPart drawn, SceneObject thing, Camera camera, float room = 0)
    {
        Bounds bounds = drawn.ToSingleMesh()!.Bounds;
        SeenWhole whole = Author.Add<SeenWhole>(camera.SceneObject);
        float middle = drawn.Position.X + s_UpperLeft.X;
        (whole.Thing, whole.Reach) = (thing, MathF.Max(middle + bounds.Max.X, -middle - bounds.Min.X) + room);
    }

    /// <summary>Adds the room and, in it, the theatre with nothing on its stage. The star has left its place above it, too.</summary>
    /// <param name="fillStage">Puts things on the stage, behind the curtains.</param>
    public static void AddEmptyTheatre(Workbench bench, SceneObject sheet, Camera camera, Action<SceneObject> fillStage)
    {
        AddRoom(bench, sheet, camera);
        ArtSheet title = bench.Drawing("title");
        SceneObject theatre = Author.Object("theatre", sheet);
        theatre.Transform.LocalPosition = new(title["theatre"].Position, 0);
        foreach (ArtPart part in title["theatre"].Parts.Where(static part => !part.Name.StartsWith("hub-") && part.Name != "star"))
        {
            if (part.Name == "curtain-left")
                fillStage(theatre);
            bench.PlaceWhole(part, theatre);
        }
        SceneObject hollow = bench.PlaceWhole(bench.Drawing("intro")["intro-0-star-place"], theatre);
        hollow.Transform.LocalScale = new(2, 2, 1);
    }

    /// <summary>Lets a part swing in its joint, for as long as it is seen.</summary>
    /// <param name="seconds">How long it takes to swing there and back.</param>
    /// <param name="phase">Where it begins, so that no two things swing alike. At 0 it begins as it was drawn, for scenes that go on from a still picture.</param>
    public static SceneObject Sway(this SceneObject part, float degrees, float seconds, float bob = 0, float phase = 0)
    {
        RotateAndBob sway = Author.Add<RotateAndBob>(part);
        (sway.m_RotationSine, sway.m_BobSine) = (new(degrees, 1 / seconds, phase), new(bob, 0.7f / seconds, phase));
        sway.m_MaxVelocity = 0;
        return part;
    }

    /// <summary>
    /// Lets a thing sway as if on a cord from far above, and swing and be heard when it is touched. Things that do something are touched before
    /// it, and it only where it is drawn: cords run past others.
    /// </summary>
    public static SceneObject Hangs(this SceneObject thing, Camera camera, string sound = "chime-star")
    {
        Swing swing = Author.Add<Swing>(thing);
        (swing.Sway, swing.SwaySeconds) = (0.35f, 4 + thing.Transform.LocalPosition.X / 3);
        (swing.Push, swing.Stiffness, swing.Damping) = (6, 12, 1.2f);
        MeshTouchArea area = Author.Add<MeshTouchArea>(thing);
        (area.Camera, area.Priority) = (camera, -1);
        return thing.Says(sound);
    }

    /// <summary>Lets a thing that has no use bounce and be heard when it is touched. Things that do something are touched before it.</summary>
    public static SceneObject Lies(this SceneObject thing, Camera camera, string sound = "tap")
    {
        thing.Bounces().Answers(camera, sound).Priority = -1;
        return thing;
    }

    /// <summary>Lets a part grow and shrink a little, over and over.</summary>
    public static SceneObject Breathe(this SceneObject part, int percent, float seconds)
    {
        PulseScaleBehaviour breath = Author.Add<PulseScaleBehaviour>(part);
        (breath.AmplitudeInPercent, breath.PeriodInFrames) = (percent, (int)(seconds * 60));
        return part;
    }

    public static List<SoundClip> Takes(string sound) => [.. Enumerable.Range(1, 3).Select(take => Author.Asset<SoundClip>($"content/sounds/{sound}-{take}.ogg"))];

    /// <summary>Lets a part give under the finger and spring back.</summary>
    public static SceneObject Bounces(this SceneObject part, float percent = 12)
    {
        BounceScaleBehaviour bounce = Author.Add<BounceScaleBehaviour>(part);
        (bounce.AmplitudeInPercent, bounce.IsEnabled) = (percent, false);
        return part;
    }

    /// <summary>Lets a fingertip be heard wherever nothing else answers: everything is cut from card.</summary>
    /// <param name="sound">What is heard. It is softer than other answers, since it comes often.</param>
    public static void AnswersEverywhere(this SceneObject scene, string sound = "tap")
    {
        SceneObject card = Author.Object("card", scene);
        TouchArea area = Author.Add<TouchArea>(card);
        area.TouchAnywhere = true;
        area.PassTouchesThrough = true;
        area.Priority = -5;
        TouchAnswer answer = Author.Add<TouchAnswer>(card);
        (answer.Voices, answer.Volume) = (Takes(sound), 0.6f);
    }

    /// <summary>Lets a thing be touched, and answer with one of the takes of a sound.</summary>
    /// <param name="camera">None for a template: whoever puts the thing somewhere gives it one.</param>
    public static TouchArea Answers(this SceneObject thing, Camera? camera, string sound)
    {
        TouchArea area = Author.Add<TouchArea>(thing);
        area.Camera = camera;
        thing.Says(sound);
        return area;
    }

    /// <summary>Lets a thing answer with one of the takes of a sound, when it is touched or when something else that was touched asks it to.</summary>
    public static SceneObject Says(this SceneObject thing, string sound)
    {
        Author.Add<TouchAnswer>(thing).Voices = Takes(sound);
        return thing;
    }

    /// <summary>Puts a thing at that place, so many times as large as it was drawn.</summary>
    public static SceneObject At(this SceneObject thing, Vector2 place, float size)
    {
        (thing.Transform.LocalPosition, thing.Transform.LocalScale) = (new(place, 0), new(size, size, 1));
        return thing;
    }

    /// <summary>The part at the end of that path, as "arm/hand", or the one of that name however deep below this one.</summary>
    public static SceneObject Part(this SceneObject whole, string name)
    {
        if (whole.FindChild(name) is { } child)
            return child;
        Transform[] parts = whole.FindAllBelow<Transform>(includeInactive: true);
        return Array.Find(parts, part => part.Name == name)?.SceneObject
            ?? throw new BadDataException($"there is no part '{name}' in '{whole.Name}'{NearestName.Suggest(Path.GetFileName(name), parts.Select(static part => part.Name))}");
    }
}
