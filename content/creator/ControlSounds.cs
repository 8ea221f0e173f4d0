using Content.App;
using DezoApp;
using DezoAudio;
using DezoTouch;

namespace Content.Creator;

/// <summary>Gives controls their sounds, under the names by which they know them.</summary>
static class ControlSounds
{
    /// <summary>The volume with which a thing answers a finger. It is low, since the finger hears more as soon as it has chosen.</summary>
    const float Touched = 0.5f;

    /// <summary>Lets a thing answer a finger, and leaves the finger to the list or wheel on which it lies.</summary>
    /// <param name="reach">Half the width and height of what can be touched, in scene units.</param>
    public static TouchArea AnswersInPassing(this SceneObject thing, Camera? camera, string sound, float reach)
    {
        TouchArea area = thing.Answers(camera, sound);
        area.UseRendererBounds = false;
        area.Extents = new(reach);
        area.PassTouchesThrough = true;
        area.Priority = 1;
        thing.Find<TouchAnswer>()!.Volume = Touched;
        return area;
    }

    /// <summary>Gives a control a sound, of which one file is heard at a time, in their order or by chance.</summary>
    public static AudioSet AddSound(this SceneObject control, string name, IEnumerable<string> files,
        AudioSetElementCollection.Modes mode = AudioSetElementCollection.Modes.RandomOnPlay, float volume = 1)
    {
        SceneObject sound = Author.Object(name, control);
        foreach (string file in files)
        {
            AudioSetElement take = Author.Add<AudioSetElement>(sound);
            take.AudioClip = Author.Asset<SoundClip>($"content/sounds/{file}.ogg");
            take.Volume = volume;
            take.MaxChannels = 8;
        }
        Author.Add<AudioSetElementCollection>(sound).Mode = mode;
        return control.Find<AudioSet>() ?? Author.Add<AudioSet>(control);
    }

    public static IEnumerable<string> TakesOf(string sound) => Enumerable.Range(1, 3).Select(take => $"{sound}-{take}");
}
