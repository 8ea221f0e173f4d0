/*
 * Builds the home scene: cabins with a curtain, a sign and a place for a friend, among lamps,
 * lanterns and toys. AddTo registers the curtains' flip-books and the scene, and AddCurtain loads
 * them again by the same path from CurtainOf. Build walks the parts of the drawing's home and
 * picks a helper by name, while a part that matches nothing is placed whole. AddCabin then ties a
 * Cabin component to the objects its helpers return and to the one character factory that the
 * cabins share.
 */
using Content.App;
using Content.Crew;
using DezoApp;
using DezoCore.Depth;
using DezoCore.Scenes;
using DezoCrew.Home;
using DezoCrew.Rigs;
using DezoMesh;
using DezoPlayset.Core;
using DezoPlayset.Looking;
using DezoPlayset.Rigs;
using DezoTouch;
using Packer;
using Packer.Art;

namespace Content.Friends;

/// <summary>Five cabins with a carpet before them. Whoever lives there looks out; where nobody does, somebody could.</summary>
sealed class Home : IContent
{
    const string Folder = "content/friends";

    /// <summary>The size of a friend, compared to its drawing, and how high it stands, seen from its cabin: a little lower, and so before it.</summary>
    const float FriendSize = 0.74f, FriendStep = -0.1f;

    /// <summary>How high the curtain's rod and the invitation are above the origin of a cabin, in scene units.</summary>
    const float Rod = 3.52f, Invitation = 1.68f;

    /// <summary>What lies on the rug before the cabins, where only high screens show it.</summary>
    static readonly (string Toy, Vector2 Place, float Size, string Sound)[] s_Toys =
        [("drum", new(4.2f, -12.1f), 1.6f, "drum-middle"), ("ball", new(8.5f, -11.9f), 1.7f, "land-soft"), ("cushion", new(6.2f, -13.2f), 1.8f, "cushion")];

    /// <summary>
    /// The cabins must be in the order in which the drawing lists its cabin- parts, since AddCabin
    /// takes the name by counting. The notes are handed to the lamps in turn.
    /// </summary>
    static readonly string[] s_Cabins = ["sun", "leaf", "star", "drop", "moon"], s_Notes = ["do", "re", "mi", "so", "la"];

    public void AddTo(Workbench bench)
    {
        Contents.Add<PaperTheatre.Friends.ContentInfo>(bench, "friends", "Home");
        // Each pass has its own cabin variable, so a lambda that runs later still draws the right
        // drape.
        foreach (string cabin in s_Cabins)
            bench.Data(CurtainOf(cabin), () => FlipBook.Of(bench, bench.Drawing("crew-home"), $"drape-{cabin}", framesPerSecond: 10));
        bench.Scene($"{Folder}/Home.scene", () => [Build(bench)]);
    }

    static SceneObject Build(Workbench bench)
    {
        SceneObject scene = Author.Object("home");
        CrewHomeSceneController controller = Author.Add<CrewHomeSceneController>(scene);
        controller.Music = Author.Asset<SoundClip>("content/sounds/crew-home.ogg");
        controller.DressingRoom = new SceneReference(bench.GuidOf($"{Folder}/DressingRoom.scene"));
        Author.Add<RigManager>(scene);
        Camera camera = StageSet.AddCamera(scene, "#8F769C");
        // Friends are made of many layers, which need room before the camera.
        camera.Transform.LocalPosition = new(0, 0, -40);
        CrewCharacterFactory factory = Author.Add<CrewCharacterFactory>(Author.Object("factory", scene));
        factory.BaseCharacterTemplate = Author.Asset<SceneObject>(Content.Crew.Crew.Root);

        SceneObject sheet = StageSet.AddSheet(scene);
        Author.Add<LookTargetMap>(sheet);
        // Rises only in the cabin branch, so other parts between the cabins do not shift the
        // count. A sixth cabin- part would run past the end of s_Cabins and throw.
        int number = 0;
        foreach (ArtPart part in bench.Drawing("crew-home")["home"].Parts)
        {
            if (part.Name == "home-lamps")
                AddLamps(bench, part, sheet, camera);
            else if (part.Name.StartsWith("cabin-", StringComparison.Ordinal))
                AddCabin(bench, part, sheet, camera, factory, number++);
            else if (part.Name is "home-trunk" or "home-crates")
                bench.PlaceWhole(part, sheet).Bounces().Answers(camera, "door-latch");
            else if (part.Name == "home-high")
                AddHigh(bench, part, sheet, camera);
            else
                bench.PlaceWhole(part, sheet);
        }
        foreach ((string toy, Vector2 place, float size, string sound) in s_Toys)
            bench.PlaceWhole(bench.Drawing("toys")["toys"][toy], sheet).At(place, size).Lies(camera, sound);
        scene.AnswersEverywhere();
        HomeButtonTemplate.AddTo(bench, scene, isShownByScene: true);
        return scene;
    }

    /// <summary>Adds what is above the lamps.</summary>
    static void AddHigh(Workbench bench, ArtPart high, SceneObject sheet, Camera camera)
    {
        foreach (ArtPart part in high.Parts)
        {
            SceneObject placed = bench.PlaceWhole(part, sheet);
            if (part.Name.StartsWith("high-lantern", StringComparison.Ordinal))
                placed.Hangs(camera, "lantern");
            else
                placed.Answers(camera, "tap").Priority = -1;
        }
    }

    /// <summary>Adds the lamps. No two breathe alike, and each has a note.</summary>
    static void AddLamps(Workbench bench, ArtPart lamps, SceneObject sheet, Camera camera)
    {
        float seconds = 2.6f;
        int number = 0;
        foreach (Transform lamp in bench.Place(lamps, sheet).Transform.Children)
        {
            // A child without a glow that bears its name is skipped before the counters move, so
            // it uses up neither a rhythm nor a note.
            if (lamp.SceneObject.FindChild($"{lamp.Name}-glow") is not { } glow)
                continue;
            // The addition comes before the use: the lamps get 2.65, 2.7, 2.75 and so on.
            glow.Breathe(10, seconds += 0.05f);
            lamp.SceneObject.Bounces(25).Answers(camera, "tap");
            // This relies on the Answers call above, as it replaces the voices of the TouchAnswer
            // found on the lamp. The remainder starts the notes again: the sixth lamp, number 5,
            // sounds do like the first.
            lamp.Find<TouchAnswer>()!.Voices = [Author.Asset<SoundClip>($"content/sounds/option-{s_Notes[number++ % s_Notes.Length]}.ogg")];
        }
    }

    static void AddCabin(Workbench bench, ArtPart drawing, SceneObject sheet, Camera camera, CrewCharacterFactory factory, int number)
    {
        string name = s_Cabins[number];
        SceneObject made = Author.Object(drawing.Name, sheet);
        made.Transform.LocalPosition = drawing.Position.AsVector3();
        Cabin cabin = Author.Add<Cabin>(made);
        foreach (ArtPart part in drawing.Parts)
        {
            // If the name belonged to another cabin, neither test would match: curtain and sign
            // would be placed as plain parts, and Curtain and Sign would not be set here.
            if (part.Name == $"cabin-{name}-curtain")
                cabin.Curtain = AddCurtain(made, name);
            else if (part.Name == $"cabin-{name}-sign")
                cabin.Sign = AddSign(bench, part, made, camera);
            else
                bench.PlaceWhole(part, made);
        }
        cabin.Index = number;
        cabin.Factory = factory;
        cabin.Invitation = AddInvitation(bench, made);
        cabin.Place = AddPlace(made);
        // Manners puts its grab reactor on the place and the rest on an object below the cabin, so
        // AddPlace must have run before.
        cabin.Manners = Manners.AddTo(made, cabin.Place.SceneObject);
        // Hums and greetings are both made from Voices.Names in its order, so one index means the
        // same voice in either list.
        cabin.Hums = [.. Voices.Names.Select(static voice => Author.Asset<SoundClip>($"content/sounds/voice-{voice}-hum.ogg"))];
        cabin.Greetings = [.. Voices.Names.Select(static voice => Author.Asset<SoundClip>($"content/sounds/voice-{voice}-hello-1.ogg"))];
        cabin.CurtainSound = Author.Asset<SoundClip>("content/sounds/curtain-open-1.ogg");
        TouchArea area = Author.Add<TouchArea>(made);
        area.Camera = camera;
        area.UseRendererBounds = false;
        area.Center = new(0, 1.9f);
        area.Extents = new(1.1f, 2.1f);
    }

    /// <summary>
    /// The drawing's own curtain part is not placed; a flip-book takes its position at the height
    /// of the rod. It does not loop, so it runs to its end and does not start over.
    /// </summary>
    static MeshAnimator AddCurtain(SceneObject cabin, string name)
    {
        SceneObject curtain = Author.Object("curtain", cabin).Bounces(8).Says("cloth-on");
        curtain.Transform.LocalPosition = new(0, Rod, 0);
        return FlipBook.Play(curtain, Author.Asset<MeshAnimation>(CurtainOf(name)), isLoop: false);
    }

    static Swing AddSign(Workbench bench, ArtPart part, SceneObject cabin, Camera camera)
    {
        SceneObject sign = bench.PlaceWhole(part, cabin);
        Swing swing = Author.Add<Swing>(sign);
        (swing.Push, swing.Damping) = (1500, 1.6f);
        TouchArea area = Author.Add<TouchArea>(sign);
        (area.Camera, area.Priority) = (camera, 2);
        Author.Add<TouchAnswer>(sign).Voices = [Author.Asset<SoundClip>("content/sounds/option-so.ogg")];
        return swing;
    }

    static SceneObject AddInvitation(Workbench bench, SceneObject cabin)
    {
        SceneObject invitation = Author.Object("invitation", cabin).Bounces(20).Says("select");
        invitation.Transform.LocalPosition = new(0, Invitation, 0);
        SceneObject plus = bench.Place(bench.Drawing("crew-home")["place-plus"], invitation);
        // Zero puts the plus on the origin of the invitation, whatever its place in the drawing,
        // so that Invitation alone decides its height.
        plus.Transform.LocalPosition = default;
        plus.Part("place-plus-glow").Breathe(8, 2);
        plus.Part("place-plus-cross").Sway(6, 3);
        return invitation;
    }

    static Layer AddPlace(SceneObject cabin)
    {
        // The place is scaled to 0.74 across and up but not in depth, and stands one unit nearer
        // than its cabin to the camera, which is at -40.
        SceneObject place = Author.Object("place", cabin).Bounces(9).Says("grab");
        (place.Transform.LocalPosition, place.Transform.LocalScale) = (new(0, FriendStep, -1), new(FriendSize, FriendSize, 1));
        Author.Add<Grabbable>(place);
        Author.Add<GrabbedLookTarget>(place);
        return Author.Add<Layer>(place);
    }

    static string CurtainOf(string cabin) => $"{Folder}/curtains/{cabin}.asset";
}
