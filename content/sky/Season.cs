using Content.App;
using Packer;
using Quillory;
using Quillory.Audio;
using Quillory.Cameras;

namespace Content.Sky;

/// <summary>Builds the scene of a season: its land, the flyer in it, and the eye that follows.</summary>
static class Season
{
    public static SceneObject Build(Workbench bench, MenuButtonType season)
    {
        Land land = new(bench, season);
        GameController game = Author.Add<GameController>(land.Root);
        (game.Season, game.m_MenuScene) = (season, new(bench.GuidOf(Sky.Menu)));
        Author.Add<WrapController>(land.Contents);
        AddCamera(land);
        Flyer.AddTo(land);
        Actions.AddTo(land);
        Surroundings.AddTo(land);
        Scenery.AddTo(land);
        AddSound(land);
        HomeButtonTemplate.AddTo(bench, land.Root, isShownByScene: true);
        return land.Root;
    }

    static void AddCamera(Land land)
    {
        SceneObject rig = Author.Object("Camera", land.Contents);
        Author.Add<CameraController>(rig);
        SceneObject eye = Author.Object("Eye", rig);
        eye.Tag = "MainCamera";
        Camera camera = Author.Add<Camera>(eye);
        camera.IsOrthographic = false;
        camera.FieldOfView = Game.FieldOfView;
        camera.Background = Color.Parse("#A9D7E2");
    }

    static void AddSound(Land land)
    {
        Author.Add<SoundGroup>(land.Root);
        Author.Add<AudioController>(Author.Object("Audio", land.Root));
        SceneObject music = Author.Object("Music", land.Root);
        SoundSource source = Author.Add<SoundSource>(music);
        source.Clip = Author.Asset<SoundClip>(land.Season == MenuButtonType.Spring ? "content/sounds/flight-spring.ogg" : "content/sounds/flight-winter.ogg");
        (source.Loops, source.GivesWay) = (true, false);
        Author.Add<MusicController>(music);
    }
}
