using Content.App;
using DezoApp;
using DezoApp.Content;
using DezoApp.Project;
using DezoTouch;
using Packer;
using Packer.Art;
using Standalone.Project;

namespace Content.Edition;

/// <summary>The paper theatre with the meadow on its stage. One large button leads there.</summary>
sealed class MeadowTitle(Workbench bench)
{
    /// <summary>What stands on the stage, from the back to the front.</summary>
    static readonly string[] s_Stage = ["sky", "cloud-left", "cloud-right", "hills-far", "tree-left", "tree-middle", "tree-right", "hills-near", "windmill", "hut", "lawn"];

    static readonly string[] s_Friends = ["bear", "rabbit", "hedgehog"];

    readonly ArtSheet m_Drawing = bench.Drawing("edition-title");

    public static void AddTo(Workbench bench, string path) => bench.Scene(path, () => [new MeadowTitle(bench).Build()]);

    SceneObject Build()
    {
        SceneObject scene = Author.Object("title");
        ZumaraStandaloneTitleSceneController title = Author.Add<ZumaraStandaloneTitleSceneController>(scene);
        title.Project = Author.Asset<ProjectInfo>(MeadowEdition.Project);
        title.Music = Author.Asset<SoundClip>("content/sounds/title.ogg");
        title.ContentInfo = Author.Asset<ContentInfo>(Contents.InfoOf("meadow"));
        Camera camera = StageSet.AddCamera(scene, "#D9E9DF");
        SceneObject sheet = StageSet.AddSheet(scene);
        StageSet.AddRoom(bench, sheet, camera);

        SceneObject theatre = TitleScene.PlaceTheatre(bench, sheet, below => BuildStage(below, camera));
        TitleScene.StirCloth(theatre);
        TitleScene.WakeStar(theatre, camera);
        TitleScene.AddAnswers(sheet, camera);
        return scene;
    }

    /// <summary>Behind the curtains.</summary>
    void BuildStage(SceneObject theatre, Camera camera)
    {
        SceneObject stage = Author.Object("stage", theatre);
        stage.Transform.LocalPosition = -theatre.Transform.LocalPosition;
        foreach (string name in s_Stage)
            bench.Place(m_Drawing[name], stage);
        stage.Part("cloud-left").Sway(2, 7);
        stage.Part("cloud-right").Sway(-2, 6.3f);
        stage.Part("windmill-sails").Bounces(15);
        Author.Add<SteadyTurn>(stage.Part("windmill-sails")).Seconds = -16;
        foreach (string tree in (string[])["tree-left", "tree-middle", "tree-right"])
            stage.Part($"{tree}").Sway(1.2f, 4 + tree.Length / 9f).Bounces(8).Answers(camera, "tap");
        stage.Part("hut").Bounces(5).Answers(camera, "door-latch");
        stage.Part("windmill").Answers(camera, "tap");

        bench.Place(m_Drawing["title-sign"], stage).Sway(0.6f, 5);
        bench.Place(m_Drawing["ornament"], stage);
        foreach (string name in s_Friends)
            AddFriend(stage, name, camera);
        AddPlay(stage, camera);
    }

    void AddFriend(SceneObject stage, string name, Camera camera)
    {
        SceneObject friend = bench.Place(m_Drawing[name], stage);
        friend.Bounces(10).Answers(camera, $"voice-{name}-hello");
        friend.Part($"{name}-head").Sway(2, 3 + name.Length / 10f);
        friend.Part($"{name}-body").Breathe(1, 3 + name.Length / 7f);
    }

    void AddPlay(SceneObject stage, Camera camera)
    {
        SceneObject play = bench.Place(m_Drawing["play-rest"], stage).Bounces(12);
        play.Part("play-rest-glow").Breathe(6, 1.6f);
        TouchArea area = Author.Add<TouchArea>(play);
        (area.Camera, area.Priority) = (camera, 10);
        Author.Add<TitleSceneTouchAreaObserver>(play).Audio = Author.Asset<SoundClip>("content/sounds/button-1.ogg");
    }
}
