namespace Packer;

/// <summary>Refuses sounds that begin with silence: whoever touches something wants to hear it at once.</summary>
static class SoundBeginnings
{
    /// <summary>The longest sound, in seconds, that is looked at. Nobody waits for what goes on for longer: it fades in, or is heard again and again.</summary>
    const float LongestSingle = 5;

    /// <summary>How many seconds may pass before something is heard. A yawn comes softly, too.</summary>
    const float LongestSilence = 0.2f;

    /// <summary>The loudest sample that still counts as silence: a hundredth of the loudest that there is.</summary>
    const int Audible = short.MaxValue / 100;

    /// <param name="root">The folder in which "content" lies.</param>
    public static void Check(string root, string path)
    {
        SoundFile sound = SoundFile.Open(path, File.ReadAllBytes(Path.Combine(root, path)));
        if (sound.FrameCount > LongestSingle * sound.SampleRate)
            return;
        short[] beginning = new short[Math.Min(sound.FrameCount, (int)(LongestSilence * sound.SampleRate)) * sound.Channels];
        sound.Decode(beginning, static _ => { });
        if (!Array.Exists(beginning, static sample => Math.Abs((int)sample) > Audible))
            throw new ContentException(path, 0, "it begins with silence, and would answer a touch too late; cut that off.");
    }
}
