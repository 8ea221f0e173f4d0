using DezoAudio;
using Desktop.Scenes;

namespace Tests.Desktop;

public sealed class GreetingsSceneTests : TestSession
{
    [Fact]
    public void Texts_follow_the_language_and_music_the_scene()
    {
        GreetingsScene stage = GreetingsScene.Open();
        Tick(60);
        Assert.Equal(("Good morning!", "0 stars"), (stage.Greeting, stage.Stars));
        GreetingsScene.Speak(new("ja"));
        Assert.Equal(("おはよう！", "ja"), (stage.Greeting, Font.Language));
        GreetingsScene.Speak(new("ru"));

        AudioPlayer morning = stage.Melody!;
        Assert.Equal(1, morning.Volume);
        Vector3 sun = Camera.Main!.SceneToScreen(stage.Light.Position);
        Input.Post(new FingerInput(1, FingerPhase.Began, new(sun.X, sun.Y)));
        Tick();
        Assert.Equal("1 звезда", stage.Stars);
        Assert.NotEqual(Vector3.One, stage.Light.LocalScale);
        Tick(30);
        Assert.InRange(morning.Volume, 0.1f, 0.9f);

        Until("it is night", () => stage.IsNight, limit: 1);
        Assert.Equal("Спокойной ночи!", stage.Greeting);
        Assert.False(morning.Exists());
        Until("the music of the night is there", () => stage.Melody!.IsPlaying && stage.Melody.Volume == 1, limit: 0.5f);
    }
}
