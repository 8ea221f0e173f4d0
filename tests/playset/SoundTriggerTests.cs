using DezoAudio;
using DezoPlayset.Audio;
using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Scene;
using DezoPlayset.Sockets;

namespace Tests.Playset;

public sealed class SoundTriggerTests : Playground
{
    static readonly SoundClip s_Tone = SoundClip.FromSamples("tone", new float[44100]);

    SoundSource AddSound(string name, float volume = 1)
    {
        SoundSource source = Add(Root, name).Add<SoundSource>();
        (source.Clip, source.Volume) = (s_Tone, volume);
        return source;
    }

    [Fact]
    public void A_sound_at_one_distance_always_has_the_same_volume()
    {
        Root.Add<MusicManager>();
        Socket hook = Add(Scenery.SceneObject, "hook", new(7, 2, 0)).Add<Socket>();
        SocketAudio audio = hook.SceneObject.Add<SocketAudio>();
        SoundSource thud = AddSound("thud", 0.8f), rustle = AddSound("rustle");
        (audio.AttachAudio, audio.DetachAudio) = (thud.SceneObject, rustle.SceneObject);
        Piece toy = AddToy("toy", new(7, 2));
        for (int i = 0; i < 10; i++)
        {
            rustle.Stop();
            hook.Attach(toy);
            Assert.True(thud.IsPlaying && !rustle.IsPlaying);
            Assert.Equal(0.8f / 5, thud.Volume, 0.00001f);
            Air.Attach(toy);
            Assert.True(rustle.IsPlaying);
        }

        // Paused, all of it is silent.
        thud.Stop();
        Root.Find<PlaysetSceneController>()!.IsPaused = true;
        Tick();
        hook.Attach(toy);
        Assert.False(thud.IsPlaying);
        Assert.False(AudioOnEnable.IsEnabled);
    }

    [Fact]
    public void Only_what_is_switched_on_again_is_heard()
    {
        Root.Add<MusicManager>();
        Tick();
        SoundSource chime = AddSound("chime");
        AudioOnEnable audio = Add(Root, "star").Add<AudioOnEnable>();
        (audio.Audio, audio.StopOnDisable) = (chime.SceneObject, true);
        Assert.False(chime.IsPlaying);
        audio.SceneObject.IsActive = false;
        Assert.False(chime.IsPlaying);
        audio.SceneObject.IsActive = true;
        Assert.True(chime.IsPlaying);
        audio.SceneObject.IsActive = false;
        Assert.False(chime.IsPlaying);
    }

    [Fact]
    public void A_rolling_sound_follows_the_body_and_a_new_voice_goes_on_as_the_first_did()
    {
        Root.Add<MusicManager>();
        SoundSource rumble = AddSound("rumble", 0.5f);
        SceneObject cart = Add(Scenery.SceneObject, "cart");
        Moveable body = cart.Add<Moveable>();
        MotionControlledAudio rolling = cart.Add<MotionControlledAudio>();
        rolling.Audio = rumble.SceneObject;
        rolling.Moveable = body;
        rolling.MaxSpeed = 0.1f;
        rolling.MaxVolume = 1;
        rolling.VolumeResponse = 0.3f;
        rolling.MinPitch = 1;
        rolling.MaxPitch = 1.5f;
        rolling.PitchResponse = 0.3f;
        rolling.VolumeFalloffDistance = 3;
        Tick(2);
        Assert.Equal((true, true, 0), (rumble.IsPlaying, rumble.Loops, rumble.Volume));

        body.Velocity = new(0.2f, 0);
        Tick();
        Assert.Equal(0.15f, rumble.Volume, 0.001f);
        Tick(60);
        Assert.Equal((0.5f, 1.5f), (MathF.Round(rumble.Volume, 3), MathF.Round(rumble.Pitch, 3)));
        body.Position = new(5, 0);
        Tick(60);
        Assert.Equal(0.1f, rumble.Volume, 0.001f);
        AssertCostsNoMemory(() => Tick(10));

        // What is put away in full swing isn't heard any more.
        cart.IsActive = false;
        Assert.Equal(0, rumble.Volume);
        cart.IsActive = true;

        rumble.SceneObject.Destroy();
        Tick();
        SoundSource other = AddSound("other rumble", 0.5f);
        rolling.Audio = other.SceneObject;
        Tick(60);
        Assert.Equal((true, true, 0.1f), (other.IsPlaying, other.Loops, MathF.Round(other.Volume, 3)));
    }

    [Fact]
    public void No_voice_outlives_its_scene()
    {
        Root.Add<MusicManager>();
        Tick();
        foreach (string name in (string[])["first", "second", "third"])
        {
            SoundSource sound = AddSound(name);
            sound.Loops = true;
            AudioUtil.PlayAudio(sound.SceneObject);
            Assert.True(sound.IsPlaying);
        }
        Root.Destroy();
        Tick();
        Assert.Empty(Scene.FindAllAnywhere<SoundSource>(includeInactive: true));
    }

    [Fact]
    public void A_sound_that_was_soft_is_soft_again_and_not_softer()
    {
        SceneObject alone = new("alone"), set = new("set"), entry = new("entry", set);
        SoundClip clip = SoundClip.FromSamples("tone", new float[44100]);
        SoundSource source = alone.Add<SoundSource>();
        (source.Clip, source.Volume) = (clip, 0.8f);
        AudioSetElement element = entry.Add<AudioSetElement>();
        element.AudioClip = clip;
        element.Volume = 0.8f;
        element.MaxChannels = 10;
        set.Add<AudioSet>();
        foreach (SceneObject audio in (SceneObject[])[alone, entry])
        {
            for (int i = 0; i < 10; i++)
                Assert.Equal(0.16f, AudioUtil.PlayAudio(audio, 0.2f)!.Volume, 0.0001f);
        }
    }
}
