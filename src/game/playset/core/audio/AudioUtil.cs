using DezoAudio;

namespace DezoPlayset.Audio;

public static class AudioUtil
{
    /// <summary>
    /// Plays what the object stands for: an entry of the set of sounds above it, by its name, or else the source on it. None
    /// when it is neither.
    /// </summary>
    public static AudioPlayer? PlayAudio(SceneObject? audio)
    {
        if (audio.OrNull() is null || AudioManager.Instance is not { } manager)
            return null;
        if (audio!.FindAbove<AudioSet>() is { } set)
            return set.Play(audio.Name);
        return audio.Find<SoundSource>() is { } source ? manager.Play(source, manager.Transform) : null;
    }
}
