using Content.App;
using DezoApp;
using DezoApp.Content;
using DezoApp.Project;
using DezoTouch;
using Packer;
using Packer.Art;
using Standalone.Project;
using Standalone.Title.Effect;

namespace Content.Edition;

/// <summary>
/// The paper theatre with the meadow on its stage. One large button leads there. On a screen that is higher than wide the theatre
/// is higher, too. Places are those of the drawing, in pixels from its upper left corner.
/// </summary>
sealed class MeadowTitle
{
    /// <summary>How far what hangs above the stage moves up in the higher theatre, and what stands on its floor down.</summary>
    const float Up = -470, Down = 330;

    readonly Workbench m_Bench;
    readonly ArtSheet m_Drawing;
    readonly SceneObject m_Scene, m_Sheet;
    readonly Camera m_Camera;
    readonly UprightParts m_Parts;

    MeadowTitle(Workbench bench)
    {
        (m_Bench, m_Drawing) = (bench, bench.Drawing("edition-title"));
        m_Scene = Author.Object("title");
        m_Camera = StageSet.AddCamera(m_Scene, "#D9E9DF");
        m_Camera.Find<ViewFit>()!.UprightSize = TitlePage.UprightSize / 100;
        m_Sheet = StageSet.AddSheet(m_Scene);
        m_Parts = Author.Add<UprightParts>(m_Scene);
    }

    public static void AddTo(Workbench bench, string path) => bench.Scene(path, () => [new MeadowTitle(bench).Build()]);

    SceneObject Build()
    {
        ZumaraStandaloneTitleSceneController title = Author.Add<ZumaraStandaloneTitleSceneController>(m_Scene);
        title.Project = Author.Asset<ProjectInfo>(MeadowEdition.Project);
        title.Music = Author.Asset<SoundClip>("content/sounds/title.ogg");
        title.ContentInfo = Author.Asset<ContentInfo>(Contents.InfoOf("meadow"));

        StageSet.AddRoom(m_Bench, m_Sheet, m_Camera);
        foreach (string name in (string[])["wall", "theatre-shadow", "brush-jar", "star-sheet"])
            Shift(m_Sheet.Part(name), Down);
        // The theatre takes their room.
        m_Parts.Wide = [m_Sheet.Part("mobile"), m_Sheet.Part("table")];
        SetStage();
        AddSign();
        AddFriends();
        AddTheatre();
        TitleScene.AddAnswers(m_Sheet, m_Camera);
        return m_Scene;
    }

    void SetStage()
    {
        AddTall(m_Sheet, "stage-backdrop");
        Shift(Put("sky"), 150);
        Put("cloud-left", new(322, -320), 1.75f).Sway(2, 7);
        Put("cloud-right", new(918, -320), 1.75f).Sway(-2, 6.3f);
        Shift(Put("hills-far"), 215);
        Put("tree-left", new(214, 812), 0.8f / 0.5f).Sway(1.2f, 4.3f).Bounces(8).Answers(m_Camera, "tap");
        Put("tree-middle", new(578, 822), 0.5f / 0.35f).Sway(1.2f, 4.9f).Bounces(8).Answers(m_Camera, "tap");
        Put("tree-right", new(846, 812), 0.62f / 0.45f).Sway(1.2f, 3.8f).Bounces(8).Answers(m_Camera, "tap");
        Shift(Put("hills-near"), 262);
        SceneObject mill = Put("windmill", new(958, 792), 0.84f / 0.5f);
        mill.Answers(m_Camera, "tap");
        Author.Add<SteadyTurn>(mill.Part("windmill-sails").Bounces(15)).Seconds = -16;
        Put("hut", new(326, 826), 0.62f / 0.42f).Bounces(5).Answers(m_Camera, "door-latch");
        Shift(Put("lawn"), Down);
    }

    void AddSign()
    {
        AddLettering(Put("title-sign", new(640, -92), 1.3f));
        SceneObject ornament = Put("ornament", new(640, 104), 1.28f).Bounces(10);
        ornament.Answers(m_Camera, "boat-horn");
        BoatRock boat = Author.Add<BoatRock>(ornament.Part("ornament-boat"));
        (boat.m_RotationSine, boat.m_BobSine) = (new(3, 0.2f, 0), new(0.02f, 0.5f, 0));
        RisingSun.Place(ornament);
        ornament.Part("ornament-wave-back").Sway(0, 4, bob: 0.02f);
        ornament.Part("ornament-wave-front").Sway(0, 3.3f, bob: -0.02f);

        // Pages over the scene have a button in the same place. This one is there until they are, and whenever they aren't.
        SceneObject play = Put("play-rest", new(640, 486), 1.72f).Bounces(12);
        play.Part("play-rest-glow").Breathe(6, 1.6f);
        TouchArea area = Author.Add<TouchArea>(play);
        (area.Camera, area.Priority) = (m_Camera, 10);
        Author.Add<TitleSceneTouchAreaObserver>(play).Audio = Author.Asset<SoundClip>("content/sounds/button-1.ogg");
    }

    /// <summary>Adds the name of the game to the sign. The page over the scene has the same in the same place; this one stays when the page goes.</summary>
    void AddLettering(SceneObject sign)
    {
        SceneObject place = Author.Object("name place", sign);
        place.Transform.LocalPosition = ToScene(TitlePage.NamePlace - new Vector2(672, 294));
        // In the middle of the sign, where the ornament no longer lies on it.
        Author.Add<UprightPlace>(place);
        Lettering.AddName(m_Bench, place, TitlePage.NameSize / 100);
    }

    void AddFriends()
    {
        Greet("bear", new(476, 1000), 0.78f / 0.62f);
        Greet("rabbit", new(812, 1000), 0.78f / 0.62f);
        Greet("hedgehog", new(642, 1020), 0.6f / 0.5f);

        void Greet(string name, Vector2 uprightPlace, float uprightSize)
        {
            SceneObject friend = Put(name, uprightPlace, uprightSize).Bounces(10);
            // Before what stands behind them.
            friend.Answers(m_Camera, $"voice-{name}-hello").Priority = 1;
            friend.Part($"{name}-head").Sway(2, 3 + name.Length / 10f);
            friend.Part($"{name}-body").Breathe(1, 3 + name.Length / 7f);
        }
    }

    void AddTheatre()
    {
        ArtPart drawn = m_Bench.Drawing("title")["theatre"];
        SceneObject theatre = Author.Object("theatre", m_Sheet);
        theatre.Transform.LocalPosition = new(drawn.Position, 0);
        foreach (string name in (string[])["curtain-left", "curtain-right"])
        {
            m_Parts.Wide.Add(m_Bench.Place(drawn[name], theatre));
            AddTall(theatre, name).Sway(name == "curtain-left" ? 0.3f : -0.3f, 5.3f).Bounces(3).Answers(m_Camera, "tap").Priority = -1;
        }
        foreach (string name in (string[])["valance", "frame", "footlights", "star"])
            m_Bench.Place(drawn[name], theatre);
        foreach (string name in (string[])["valance", "frame-crest-back", "frame-top", "frame-medal", "star"])
            Shift(theatre.Part(name), Up);
        foreach (string name in (string[])["frame-base", "footlights"])
            Shift(theatre.Part(name), Down);
        foreach (string side in (string[])["left", "right"])
        {
            m_Parts.Wide.Add(theatre.Part($"frame-column-{side}"));
            SceneObject column = AddTall(theatre, $"column-{side}");
            column.Transform.SetParent(theatre.Part("frame").Transform);
            column.Transform.SiblingIndex = 0;
        }
        TitleScene.StirCloth(theatre);
        TitleScene.WakeStar(theatre, m_Camera);
    }

    /// <summary>What stands in for the part of that name in the higher theatre. It was drawn beside the page.</summary>
    SceneObject AddTall(SceneObject parent, string name)
    {
        SceneObject tall = m_Bench.Place(m_Drawing[$"tall-{name}"], parent);
        tall.Transform.LocalPosition -= ToScene(new(1340, 500)) + (parent == m_Sheet ? default : parent.Transform.LocalPosition);
        m_Parts.Upright.Add(tall);
        return tall;
    }

    /// <summary>Adds a part where it was drawn.</summary>
    SceneObject Put(string name) => m_Bench.Place(m_Drawing[name], m_Sheet);

    /// <summary>Adds a part with another place and size in the higher theatre. It can move around each of these places.</summary>
    SceneObject Put(string name, Vector2 uprightPlace, float uprightSize)
    {
        SceneObject place = Author.Object($"{name} place", m_Sheet);
        SceneObject part = m_Bench.Place(m_Drawing[name], place);
        (place.Transform.LocalPosition, part.Transform.LocalPosition) = (part.Transform.LocalPosition, default);
        UprightPlace upright = Author.Add<UprightPlace>(place);
        (upright.Place, upright.Scale) = (ToScene(uprightPlace).AsVector2(), uprightSize);
        return part;
    }

    static void Shift(SceneObject part, float down) =>
        Author.Add<UprightPlace>(part).Place = (part.Transform.LocalPosition + ToScene(new(0, down))).AsVector2();

    static Vector3 ToScene(Vector2 place) => new(place.X / 100, -place.Y / 100, 0);
}
