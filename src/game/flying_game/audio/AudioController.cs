using System.Collections;
using DezoEngine;

namespace Quillory.Audio;

/// <summary>Plays the short sounds of a season, on sources that go back to it when they are done.</summary>
public sealed partial class AudioController : Component
{
    const int MostIdle = 5;

    readonly List<AudioSourceController> m_Waiting = [];

    public void Play(SoundClip? clip) => Play(clip, null);

    /// <summary>Plays a sound where the parent is, which takes it along.</summary>
    public void Play(SoundClip? clip, Transform? parent)
    {
        if (!clip.Exists())
            return;
        AudioSourceController voice = Take();
        voice.GoTo(parent);
        voice.Source.Clip = clip;
        voice.Source.Volume = 1;
        voice.Source.Play();
    }

    /// <summary>Plays the sounds of the picture that the animator shows.</summary>
    public void Play(MeshAnimator animator, Transform parent)
    {
        foreach (SoundClip clip in animator.Animation?.Audio.OrNull()?.GetAudioClips(animator.CurrentIndex) ?? [])
            Play(clip, parent);
    }

    protected override void Enabled() => StartRoutine(RemoveSpare());
    protected override void Disabled() => StopAllRoutines();

    AudioSourceController Take()
    {
        if (FindBelow<AudioSourceController>() is { Source.IsPlaying: false } waiting)
            return waiting;
        AudioSourceController made = new SceneObject(nameof(AudioSourceController), SceneObject).Add<AudioSourceController>();
        made.Home = this;
        return made;
    }

    IEnumerator RemoveSpare()
    {
        Wait second = Wait.Seconds(1);
        while (true)
        {
            m_Waiting.Clear();
            SceneObject.FindAllBelow(m_Waiting);
            for (int i = m_Waiting.Count - 1; i >= MostIdle; i--)
                m_Waiting[i].SceneObject.Destroy();
            yield return second;
        }
    }
}
