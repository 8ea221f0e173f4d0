using DezoAudio;

namespace Tests.Foundation;

public sealed class AudioSetTests : TestSession
{
    static readonly SoundClip s_Tap = SoundClip.FromSamples("tap", new float[4410]);
    readonly AudioSet m_Set;

    public AudioSetTests() => m_Set = new SceneObject("sounds").Add<AudioSet>();

    AudioSetElement Element(string name, int channels = 1)
    {
        AudioSetElement element = new SceneObject(name, m_Set.SceneObject).Add<AudioSetElement>();
        element.AudioClip = s_Tap;
        element.Volume = 0.5f;
        element.MaxChannels = channels;
        return element;
    }

    [Fact]
    public void Sounds_are_played_by_name()
    {
        AudioSetElement first = Element("Tap"), second = Element("Tap");
        AudioPlayer voice = m_Set.Play("Tap")!;
        Assert.Equal((0.5f, first.Transform, true), (voice.Volume, voice.Transform.Parent, m_Set.IsPlaying("Tap")));
        Assert.False(second.IsPlaying || m_Set.IsPlaying("Knock"));
        Assert.Null(m_Set.Play("Knock"));
        m_Set.FadeOut("Tap", 0.05f);
        Tick(5);
        Assert.False(m_Set.IsPlaying("Tap"));
        Assert.Same(voice, m_Set.FadeIn("Tap", 0.05f));
        Assert.Equal(0, voice.Volume);
        Tick(5);
        Assert.Equal(0.5f, voice.Volume);
        m_Set.Stop("Tap");
        Assert.False(voice.IsPlaying);
    }

    [Fact]
    public void A_sound_that_begins_again_while_it_fades_is_heard_as_ever()
    {
        Element("Tap");
        m_Set.Play("Tap");
        m_Set.FadeOut("Tap", 0.05f);
        Tick(2);
        AudioPlayer voice = m_Set.Play("Tap")!;
        Assert.Single(TakeLog());
        Assert.Equal(0.5f, voice.Volume);
        Tick(4);
        Assert.Equal((0.5f, true), (voice.Volume, voice.IsPlaying));
    }

    [Fact]
    public void An_element_has_only_so_many_voices()
    {
        AudioSetElement element = Element("Tap", 2);
        AudioPlayer a = element.Play()!, b = element.Play()!;
        Assert.NotSame(a, b);
        Assert.Same(a, element.Play());
        Assert.Equal(["Exceeding MaxChannels for AudioSetElement: Tap (AudioSetElement). Max Channels: 2. AudioPlayers: 3"], TakeLog());
        Assert.Equal([b, a], element.AudioPlayers);
        Until("both are silent", () => !element.IsPlaying);
        Assert.Same(b, element.Play());
        a.SceneObject.Destroy();
        Tick();
        Assert.NotSame(a, element.Play());
        element.Stop();
        Assert.False(element.IsPlaying);

        AudioSetElement single = Element("Knock", 0);
        Assert.Same(single.Play(), single.Play());
        Assert.Single(TakeLog());
    }

    [Fact]
    public void A_source_can_be_the_template()
    {
        SoundSource template = new SceneObject("template").Add<SoundSource>();
        template.Clip = s_Tap;
        template.Pitch = 2;
        template.Loops = true;
        template.Volume = 0.9f;
        AudioSetElement element = Element("Loop");
        element.Type = AudioSetElementType.AudioSource;
        element.AudioSource = template;
        element.AudioClip = null;
        Assert.Null(element.Play());
        element.UseSourceClip = true;
        element.UseSourceLoop = true;
        element.UseSourceVolume = true;
        SoundSource source = element.Play()!.Source;
        Assert.NotSame(template, source);
        Assert.Equal((s_Tap, 2, true, 0.9f), (source.Clip, source.Pitch, source.Loops, source.Volume));
        template.SceneObject.DestroyNow();
        Assert.Equal((1, AudioSetElementPlaybackMode.PlayOnce), (element.PlaybackVolume, element.PlaybackMode));
    }

    [Fact]
    public void A_template_beside_its_element_is_copied_without_the_other_voices()
    {
        AudioSetElement element = Element("Tap", channels: 4);
        (element.Type, element.AudioSource) = (AudioSetElementType.AudioSource, element.SceneObject.Add<SoundSource>());
        for (int i = 0; i < 4; i++)
            element.Play();
        Assert.Equal(element.AudioPlayers, element.FindAllBelow<AudioPlayer>());
    }

    [Fact]
    public void Several_elements_on_an_object_take_turns()
    {
        SceneObject steps = new("Steps", m_Set.SceneObject) { IsActive = false };
        AudioSetElement[] elements = [steps.Add<AudioSetElement>(), steps.Add<AudioSetElement>(), steps.Add<AudioSetElement>()];
        foreach (AudioSetElement element in elements)
            (element.AudioClip, element.Volume) = (s_Tap, 1);
        steps.IsActive = true;
        AudioSetElementCollection collection = Assert.Single(steps.FindAll<AudioSetElementCollection>());
        int first = collection.ElementIndex;
        for (int i = 1; i <= 3; i++)
        {
            AudioPlayer voice = m_Set.Play("Steps")!;
            Assert.Contains(voice, elements[(first + i) % 3].AudioPlayers);
        }
        collection.Mode = AudioSetElementCollection.Modes.RandomOnEnable;
        Assert.Same(collection.ElementToPlay(), collection.ElementToPlay());
        m_Set.Stop("Steps");
        Assert.False(collection.IsPlaying);
        Assert.Null(new SceneObject().Add<AudioSetElementCollection>().Play());
    }

    [Fact]
    public void An_animation_has_sounds_for_its_frames()
    {
        AudioAnimationElement At(int frame, float volume) => new(s_Tap, frame, "", false, 1, volume);
        AudioAnimation animation = new() { FrameCount = 4, Elements = [At(2, 0.1f), At(7, 0.2f), At(2, 0.3f)] };
        Assert.Equal([0.1f, 0.3f], animation.ElementsAt(2).Select(element => element.Volume));
        Assert.Empty(animation.ElementsAt(7));
        animation.Elements = [At(0, 1)];
        Assert.Empty(animation.ElementsAt(2));
        Assert.Single(animation.ElementsAt(0));
    }
}
