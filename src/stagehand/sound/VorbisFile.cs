using System.Globalization;
using NVorbis;

namespace Stagehand;

/// <summary>An Ogg Vorbis file. A loop can be named by the tags LOOPSTART and LOOPLENGTH, in frames.</summary>
sealed class VorbisFile : SoundFile
{
    readonly byte[] m_Bytes;

    public VorbisFile(byte[] bytes)
    {
        m_Bytes = bytes;
        OggPages.Check(bytes);
        using VorbisReader reader = Read();
        long loopStart = TagOf(reader, "LOOPSTART");
        Describe(reader.Channels, reader.SampleRate, reader.TotalSamples, loopStart, loopStart + TagOf(reader, "LOOPLENGTH"));
    }

    public override void Decode(Span<short> samples, Action<int> ready)
    {
        using VorbisReader reader = Read();
        float[] part = new float[4096 * Channels];
        for (int done = 0; done < samples.Length;)
        {
            // The reader can give more than the file says it has: filling of the last block.
            int count = Math.Min(reader.ReadSamples(part, 0, part.Length), samples.Length - done);
            if (count <= 0)
                throw new BadDataException($"it ends after {done / Channels} of {FrameCount} frames");
            for (int i = 0; i < count; i++)
                samples[done + i] = ToSample(part[i]);
            done += count;
            ready(done / Channels);
        }
    }

    VorbisReader Read() => new(new MemoryStream(m_Bytes, writable: false)) { ClipSamples = false };

    static long TagOf(VorbisReader reader, string name) =>
        long.TryParse(reader.Tags.GetTagSingle(name), NumberStyles.None, CultureInfo.InvariantCulture, out long value) ? value : 0;
}
