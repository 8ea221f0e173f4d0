using Content.App;
using DezoAudio;

namespace Content.Sky;

/// <summary>The sounds that a thing makes, by the names that its component knows.</summary>
static class Voices
{
    /// <summary>Adds an audio set below the thing, to be filled with <see cref="With"/>.</summary>
    public static SceneObject AddVoices(this SceneObject thing)
    {
        SceneObject set = Author.Object("Audio", thing);
        Author.Add<AudioSet>(set);
        return set;
    }

    /// <summary>Adds a sound, or several takes of one that take turns.</summary>
    public static SceneObject With(this SceneObject set, string name, float volume, params ReadOnlySpan<string> takes)
    {
        SceneObject sound = Author.Object(name, set);
        foreach (string take in takes)
        {
            AudioSetElement element = Author.Add<AudioSetElement>(sound);
            element.AudioClip = Author.Asset<SoundClip>($"content/sounds/{take}.ogg");
            element.Volume = volume;
            element.MaxChannels = 3;
        }
        if (takes.Length > 1)
            Author.Add<AudioSetElementCollection>(sound).Mode = AudioSetElementCollection.Modes.Cycle;
        return set;
    }

    /// <summary>Adds the three takes of a sound.</summary>
    public static SceneObject WithTakes(this SceneObject set, string name, string sound, float volume = 1) =>
        set.With(name, volume, $"{sound}-1", $"{sound}-2", $"{sound}-3");

    /// <summary>Adds a sound that goes on until it is faded out.</summary>
    public static SceneObject WithLoop(this SceneObject set, string name, string sound, float volume = 1)
    {
        set.With(name, volume, sound);
        set.Part(name).Find<AudioSetElement>()!.Loop = true;
        return set;
    }
}
