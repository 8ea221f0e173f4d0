using Quillory;
using Quillory.Audio;

namespace Tests.FlyingGame;

public sealed class SeasonSoundTests : FlightStage
{
    static readonly SoundClip s_Click = SoundClip.FromSamples("click", new float[4410]);

    [Fact]
    public void Sounds_that_are_over_make_room_for_others()
    {
        for (int i = 0; i < 8; i++)
            Voices.Play(s_Click, i % 2 == 0 ? Player.Transform : null);
        Assert.Equal(8, Scene.FindAllAnywhere<SoundSource>().Count(static source => source.IsPlaying));
        Play(2.5f);
        Assert.Equal(5, Voices.FindAllBelow<AudioSourceController>().Length);
        Assert.Equal(5, Scene.FindAllAnywhere<AudioSourceController>().Length);
    }

    [Fact]
    public void Music_plays_for_as_long_as_it_can_be_heard()
    {
        SceneObject home = new("music", Game.SceneObject);
        SoundSource source = home.Add<SoundSource>();
        source.Clip = s_Click;
        source.Loops = true;
        source.Volume = 0;
        MusicController music = home.Add<MusicController>();
        music.Gain = 0.5f;
        music.StartRoutine(music.Fade(MusicController.FadeOptions.FadeIn));
        Play(1);
        Assert.True(source.IsPlaying);
        Play(4.2f);
        Assert.Equal(0.5f, source.Volume, 0.001f);
        music.StartRoutine(music.Fade(MusicController.FadeOptions.FadeOut));
        Play(0.4f);
        Assert.False(source.IsPlaying);
    }
}
