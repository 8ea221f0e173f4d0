namespace Stagehand;

/// <summary>A sound that any number of sources can play at a time.</summary>
public sealed class SoundClip : EngineObject
{
    SoundClip(string name, SoundSamples samples, int channels, int sampleRate, int frames, int loopStart, int loopEnd)
    {
        Name = name;
        Samples = samples;
        Channels = channels;
        SampleRate = sampleRate;
        FrameCount = frames;
        LoopStart = loopStart;
        LoopEnd = loopEnd;
        // Where somebody listens, a sound should begin at once, also the first time.
        if (Session.IsRunning && Session.Current.Sound.IsHeard)
            samples.Prepare();
    }

    /// <summary>One for a plain sound, two for stereo.</summary>
    public int Channels { get; }

    public int SampleRate { get; }

    /// <summary>The length in frames; one frame has a sample for each channel.</summary>
    public int FrameCount { get; }

    /// <summary>The length in seconds, at a pitch of 1.</summary>
    public float Length => (float)FrameCount / SampleRate;

    /// <summary>
    /// The frame at which a looping source goes on after <see cref="LoopEnd"/>. The loop is all of the clip, unless its file or <see
    /// cref="SetLoop"/> says otherwise.
    /// </summary>
    public int LoopStart { get; private set; }

    /// <summary>The first frame that a looping source no longer plays.</summary>
    public int LoopEnd { get; private set; }

    /// <summary>How loud the clip is in the mix, whatever plays it: 0 to 1.</summary>
    public float Volume { get; set => field = SoundDesk.ClampVolume(value); } = 1;

    internal SoundSamples Samples { get; }

    /// <summary>The recordings of the same sound, this one among them. Null when it is the only one.</summary>
    internal SoundTakes? Takes { get; set; }

    /// <summary>
    /// Takes a WAV or Ogg Vorbis file, from any thread. One that is damaged, or too long to be meant, ends with an
    /// <see cref="BadDataException"/> that names the sound and the reason.
    /// </summary>
    public static SoundClip Read(string name, byte[] bytes)
    {
        SoundFile file = SoundFile.Open(name, bytes);
        return new(name, new SoundSamples(name, file), file.Channels, file.SampleRate, file.FrameCount, file.LoopStart, file.LoopEnd);
    }

    /// <summary>Makes a clip of samples from -1 to 1; in stereo, left and right take turns.</summary>
    public static SoundClip FromSamples(string name, ReadOnlySpan<float> samples, int channels = 1, int sampleRate = SoundDesk.Rate)
    {
        if (channels is not (1 or 2) || samples.Length < channels || samples.Length % channels != 0)
            throw new EngineException($"The sound '{name}' can't be made of {samples.Length} samples for {channels} channels; give each of one or two channels as many, and at least one.");
        short[] data = new short[samples.Length];
        for (int i = 0; i < data.Length; i++)
            data[i] = SoundFile.ToSample(samples[i]);
        int frames = data.Length / channels;
        return new(name, new SoundSamples(name, data, channels), channels, sampleRate, frames, 0, frames);
    }

    /// <summary>Sets the part that looping sources repeat; those that play already keep theirs.</summary>
    public void SetLoop(int start, int end)
    {
        if (start < 0 || end <= start || end > FrameCount)
            throw new EngineException($"'{Name}' has {FrameCount} frames; it can't loop from {start} to {end}.");
        (LoopStart, LoopEnd) = (start, end);
    }

    private protected override void Remove() => Samples.Release();
}
