using DezoEngine;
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

    /// <summary>A brook, and a frog who croaks again and again.</summary>
    [Fact]
    public void What_sounds_by_itself_is_the_louder_the_nearer_the_flyer_is()
    {
        SceneObject brook = new("brook", Contents) { IsActive = false }, frog = new("frog", Contents);
        brook.Transform.Position = frog.Transform.Position = new(33, 6, 0);
        SoundSource water = brook.Add<SoundSource>();
        (water.Clip, water.Loops) = (s_Click, true);
        brook.Add<PlayerProximityAudioPlayer>();
        brook.IsActive = true;
        MeshAnimator throat = AddBook(frog, 10, 10, isLoop: true);
        throat.AnimationAsset!.Audio = new();
        throat.AnimationAsset.Audio.AddAudioClip(3, SoundClip.FromSamples("croak", new float[44100]));
        PlayerProximityMeshAudioPlayer voice = frog.Add<PlayerProximityMeshAudioPlayer>();
        (voice.m_InsideRadius, voice.m_OutsideRadius) = (1, 2.5f);
        throat.Delegate = voice;
        throat.Play();
        foreach ((float x, float ofWater, float ofFrog) in ((float, float, float)[])[(33, 0.5f, 1), (31.25f, 0.15f, 0.5f), (27, 0, 0), (33, 0.5f, 1)])
        {
            Player.Move(new(x, 6, 0));
            Play(4);
            Assert.Equal(ofWater, water.IsPlaying ? water.Volume : 0, 0.02f);
            Assert.All(frog.FindAllBelow<SoundSource>(), croak => Assert.Equal(ofFrog, croak.Volume, 0.05f));
            Assert.NotEmpty(frog.FindAllBelow<SoundSource>());
        }
    }
}
