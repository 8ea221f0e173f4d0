using System.Runtime.CompilerServices;
using DezoAudio;

namespace DezoPlayset.Audio;

public static class AudioUtil
{
    static readonly PerSession<ConditionalWeakTable<SoundSource, StrongBox<float>>> s_AuthoredVolumes = new(static () => []);

    /// <summary>
    /// Plays what the object stands for: an entry of the set of sounds above it, by its name, or else the source on it. None
    /// when it is neither. In a playset the source then stands beside its music, so that it is heard whatever becomes of its old
    /// place, and leaves with the scene.
    /// </summary>
    public static AudioPlayer? PlayAudio(SceneObject? audio)
    {
        if (audio.OrNull() is null || AudioManager.Instance is not { } manager)
            return null;
        if (audio!.FindAbove<AudioSet>() is { } set)
            return set.Play(audio.Name);
        return audio.Find<SoundSource>() is { } source ? manager.Play(source, MusicManager.Instance?.Transform ?? manager.Transform) : null;
    }

    /// <summary>Plays what the object stands for at a part of the volume that its author gave it, however loud it was the last time.</summary>
    public static AudioPlayer? PlayAudio(SceneObject? audio, float loudness)
    {
        // An entry of a set begins each time as it was authored, a source on its own as it was left.
        float? authored = audio.OrNull() is { } own && own.FindAbove<AudioSet>() is null && own.Find<SoundSource>() is { } source
            ? s_AuthoredVolumes.Value.GetValue(source, static source => new(source.Volume)).Value
            : null;
        AudioPlayer? voice = PlayAudio(audio);
        voice?.Volume = (authored ?? voice.Volume) * loudness;
        return voice;
    }

    /// <summary>How much is left of a sound at that x: all of it up to the distance from the origin, less and less beyond.</summary>
    public static float LoudnessAt(float x, Vector2 origin, float distance)
    {
        float beyond = Math.Max(0, Math.Abs(x - origin.X) - distance);
        return 1 / (beyond * beyond + 1);
    }
}
