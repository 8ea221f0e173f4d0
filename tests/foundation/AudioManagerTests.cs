using DezoAudio;

namespace Tests.Foundation;

public sealed class AudioManagerTests : TestSession
{
    static readonly SoundClip s_Tap = SoundClip.FromSamples("tap", new float[4410]);

    static AudioManager Manager => AudioManager.Instance!;

    [Fact]
    public void There_is_one_manager_until_the_game_quits()
    {
        AudioManager first = Manager;
        Assert.Equal(("AudioManager", Scene.Kept), (first.Name, first.SceneObject.Scene));
        Assert.NotNull(first.Find<SoundListener>());
        AudioManager second = new SceneObject("second").Add<AudioManager>();
        Tick();
        Assert.True(second.IsGone && !first.IsGone);
        Assert.Same(first, Manager);
        Session.Dispose();
        Assert.Null(AudioManager.Instance);
    }

    [Fact]
    public void Voices_go_back_to_the_pool_and_are_used_again()
    {
        List<string> ended = [];
        Transform parent = new SceneObject("drum").Transform;
        Assert.Null(Manager.Play((SoundClip?)null));
        AudioPlayer a = Manager.Play(s_Tap, parent)!, b = Manager.Play(s_Tap)!;
        Assert.Equal(("AudioPlayer", parent, Manager.Transform), (a.Name, a.Transform.Parent, b.Transform.Parent));
        a.PlaybackCompleteDelegate = _ => ended.Add("a");
        (a.Source.Pitch, a.Volume) = (2, 0.5f);
        Until("both have ended", () => Manager.AudioPlayerPool.Children.Count == 2);
        Assert.Equal(["a"], ended);

        // Nobody is told of a sound that isn't theirs.
        AudioPlayer again = Manager.Play(s_Tap)!;
        Assert.Same(a, again);
        Assert.Equal((1, 1), (again.Source.Pitch, again.Volume));
        Until("it has ended", () => !again.SceneObject.IsActiveInTree);
        Assert.Equal(["a"], ended);
    }

    [Fact]
    public void Neither_a_failing_listener_nor_the_owner_before_keeps_a_voice_out_of_the_pool()
    {
        AudioPlayer voice = Manager.Play(s_Tap)!;
        voice.PlaybackCompleteDelegate = static _ => throw new InvalidOperationException("deaf");
        Until("the voice is back", () => voice.Transform.Parent == Manager.AudioPlayerPool);
        Assert.Single(TakeLog());

        Manager.Play(s_Tap)!.DontPool = true;
        voice.Stop();
        Manager.PoolAudioPlayer(voice);
        Assert.Same(voice, Manager.Play(s_Tap));
        Until("it is back again", () => voice.Transform.Parent == Manager.AudioPlayerPool);
    }

    [Fact]
    public void Nothing_is_left_on_a_voice_of_the_sound_before()
    {
        Transform drum = new SceneObject("drum").Transform;
        AudioPlayer voice = Manager.Play(s_Tap, drum)!;
        SoundSource source = voice.Source;
        (source.Loops, source.GivesWay) = (true, false);
        source.StereoPan = -1;
        source.Pitch = 2;
        source.SpatialBlend = 1;
        source.Volume = 0.1f;
        (voice.Transform.LocalPosition, voice.Transform.LocalScale) = (new(5, 6, 7), new(2));
        voice.Transform.LocalRotation = Quaternion.CreateFromYawPitchRoll(1, 0, 0);
        Manager.PoolAudioPlayer(voice);

        Assert.Same(voice, Manager.Play(s_Tap, drum));
        Assert.Equal((false, true), (source.Loops, source.GivesWay));
        Assert.Equal((0, 1, 0, 1), (source.StereoPan, source.Pitch, source.SpatialBlend, source.Volume));
        Assert.Equal((Vector3.Zero, Quaternion.Identity, Vector3.One), (voice.Transform.LocalPosition, voice.Transform.LocalRotation, voice.Transform.LocalScale));
    }

    [Fact]
    public void A_sound_that_ends_in_the_background_is_told_when_the_game_is_back()
    {
        int ended = 0;
        AudioPlayer voice = Manager.Play(s_Tap)!;
        voice.PlaybackCompleteDelegate = _ => ended++;
        Session.Pause(true);
        Tick(20);
        Assert.Equal((0, false), (ended, voice.IsPlaying));
        Session.Pause(false);
        Tick();
        Assert.Equal(1, ended);
    }

    [Fact]
    public void A_voice_that_was_switched_off_in_the_background_ends_its_next_sound()
    {
        AudioPlayer voice = Manager.Play(s_Tap)!;
        Session.Pause(true);
        Manager.PoolAudioPlayer(voice);
        Session.Pause(false);
        Assert.Same(voice, Manager.Play(s_Tap));
        Until("it is back", () => voice.Transform.Parent == Manager.AudioPlayerPool);
    }

    [Fact]
    public void A_voice_that_is_stopped_or_owned_stays_where_it_is()
    {
        int ended = 0;
        Transform parent = new SceneObject("drum").Transform;
        AudioPlayer stopped = Manager.Play(s_Tap, parent)!;
        SoundSource source = new SceneObject("own").Add<SoundSource>();
        Assert.Null(Manager.Play(source, parent));
        source.Clip = s_Tap;
        AudioPlayer owned = Manager.Play(source, parent)!;
        stopped.PlaybackCompleteDelegate = owned.PlaybackCompleteDelegate = _ => ended++;
        stopped.Stop();
        Tick(20);
        Assert.Equal((1, 2, 0), (ended, parent.Children.Count, Manager.AudioPlayerPool.Children.Count));
        Assert.Same(source, owned.Source);
        parent.SceneObject.Destroy();
        Tick();
        Assert.NotSame(stopped, Manager.Play(s_Tap));
    }

    [Theory]
    [InlineData(30, 1, 30)]
    [InlineData(-1, 0.5f, 30)]
    // Sixty steps of a sixtieth are a hair less than one.
    [InlineData(-1, 1, 61)]
    [InlineData(-1, 0, 1)]
    public void A_fade_lasts_its_number_of_frames(int frameRate, float seconds, int frames)
    {
        Clock.TargetFrameRate = frameRate;
        bool hasEnded = false;
        Manager.Volume = 0.8f;
        Manager.FadeVolume(-1, 0, seconds, player => hasEnded = player is null);
        Assert.Equal(0.8f, Manager.Volume);
        Tick(frames - 1);
        Assert.False(hasEnded);
        Tick();
        Assert.Equal((true, 0), (hasEnded, Manager.Volume));
    }

    [Fact]
    public void The_next_fade_takes_the_place_of_the_one_before()
    {
        Manager.FadeVolume(0.8f, 0, 0.5f, _ => Assert.Fail("It was replaced."));
        Tick(15);
        Assert.Equal(0.4f, Manager.Volume, 1e-4f);
        Manager.FadeIn();
        Tick(100);
        Assert.Equal(1, Manager.Volume);
        Manager.FadeOut();
        Tick(29);
        Manager.Volume = 1;
        Tick(5);
        Assert.Equal(1, Manager.Volume);

        AudioPlayer voice = Manager.Play(s_Tap)!;
        voice.Source.Loops = true;
        voice.FadeVolume(1, 0.2f, 0.1f, player => player!.Stop());
        Tick(10);
        Assert.Equal(0.2f, voice.Volume, 1e-6f);
        Assert.False(voice.IsPlaying);
        voice.SceneObject.IsActive = false;
        voice.FadeVolume(1, 0, 1, _ => Assert.Fail("It was inactive."));
        Assert.Equal(0.2f, voice.Volume, 1e-6f);
    }
}
