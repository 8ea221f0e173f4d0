namespace Stagehand;

/// <summary>A sound file whose head has been read and is in order; its samples are still to be decoded.</summary>
abstract class SoundFile
{
    // Ten minutes in stereo take 100 MB; whatever asks for more is damaged, or no sound for a game.
    const int MaxSeconds = 600;

    public int Channels { get; private set; }
    public int SampleRate { get; private set; }
    public int FrameCount { get; private set; }

    /// <summary>The first frame of the part that is repeated; where the file names none, all of it is.</summary>
    public int LoopStart { get; private set; }
    public int LoopEnd { get; private set; }

    /// <summary>Reads the head of a WAV or Ogg Vorbis file. Throws <see cref="BadDataException"/> with the reason when it is neither, or damaged.</summary>
    public static SoundFile Open(string name, byte[] bytes)
    {
        try
        {
            return bytes.AsSpan() switch
            {
                [(byte)'R', (byte)'I', (byte)'F', (byte)'F', ..] => new WavFile(bytes),
                [(byte)'O', (byte)'g', (byte)'g', (byte)'S', ..] => new VorbisFile(bytes),
                _ => throw new BadDataException("it is neither WAV nor Ogg Vorbis"),
            };
        }
        catch (Exception reason)
        {
            throw new BadDataException($"The sound '{name}' can't be read: {reason.Message.TrimEnd('.', '!')}.", reason);
        }
    }

    /// <summary>Fills the samples from the beginning, and tells how many are ready each time that there are more.</summary>
    public abstract void Decode(Span<short> samples, Action<int> ready);

    /// <summary>Takes over what the file says of itself, before anything is allocated for it.</summary>
    protected void Describe(int channels, int sampleRate, long frames, long loopStart = 0, long loopEnd = 0)
    {
        if (channels is not (1 or 2))
            throw new BadDataException($"it has {channels} channels; sounds have one or two");
        if (sampleRate is < 8000 or > 192000)
            throw new BadDataException($"it claims {sampleRate} samples a second");
        if (frames <= 0)
            throw new BadDataException("it is empty");
        if (frames > (long)MaxSeconds * sampleRate)
            throw new BadDataException($"it claims to last {frames / sampleRate} s; sounds can have {MaxSeconds} s");
        Channels = channels;
        SampleRate = sampleRate;
        FrameCount = (int)frames;
        (LoopStart, LoopEnd) = loopStart >= 0 && loopStart < loopEnd && loopEnd <= frames ? ((int)loopStart, (int)loopEnd) : (0, (int)frames);
    }

    public static short ToSample(float value) => (short)Math.Clamp(MathF.Round(value * 32768), short.MinValue, short.MaxValue);
}
