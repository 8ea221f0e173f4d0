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

    /// <summary>The same, but softer.</summary>
    /// <param name="loudness">The part of its volume that is heard.</param>
    public static AudioPlayer? PlayAudio(SceneObject? audio, float loudness)
    {
        AudioPlayer? voice;
        if (audio.OrNull()?.FindAbove<AudioSet>() is null && audio.OrNull()?.Find<SoundSource>() is { } source)
        {
            // On another voice: the source would stay as soft as this, and grow softer each time.
            voice = AudioManager.Instance?.Play(source.Clip);
            voice?.Volume = source.Volume;
            voice?.Source.Pitch = source.Pitch;
        }
        else
            voice = PlayAudio(audio);
        voice?.Volume *= loudness;
        return voice;
    }
}
