using DezoApp;
using DezoApp.Content;
using DezoTouch;
using Packer;
using Packer.Art;

namespace Content.App;

/// <summary>The paper theatre with its three small stages.</summary>
sealed class TitleScene(Workbench bench)
{
    readonly ArtSheet m_Drawing = bench.Drawing("title");

    public SceneObject Build()
    {
        SceneObject scene = Author.Object("title");
        HubSceneController hub = Author.Add<HubSceneController>(scene);
        hub.Music = Author.Asset<SoundClip>("content/sounds/title.ogg");
        Camera camera = StageSet.AddCamera(scene, "#D9E9DF");
        SceneObject sheet = StageSet.AddSheet(scene);
        foreach (string name in (string[])["wall", "theatre-shadow", "brush-jar", "star-sheet"])
            bench.PlaceWhole(m_Drawing[name], sheet);
        AddTheatre(sheet, camera);
        return scene;
    }

    void AddTheatre(SceneObject sheet, Camera camera)
    {
        SceneObject theatre = bench.Place(m_Drawing["theatre"], sheet);
        AddStage(theatre, "hub-meadow", camera, "voice-hedgehog-hello", null);
        AddStage(theatre, "hub-crew", camera, "voice-child-hello", null);
        AddStage(theatre, "hub-flight", camera, "wing-flap", "sky");
    }

    void AddStage(SceneObject theatre, string name, Camera camera, string voice, string? content)
    {
        SceneObject stage = theatre.Part(name).Bounces(6);
        TouchArea area = Author.Add<TouchArea>(stage);
        area.Camera = camera;
        HubStage button = Author.Add<HubStage>(stage);
        button.ContentInfo = content is null ? null : Author.Asset<ContentInfo>(Contents.InfoOf(content));
        button.Voices = [.. Enumerable.Range(1, 3).Select(take => Author.Asset<SoundClip>($"content/sounds/{voice}-{take}.ogg"))];
    }
}
