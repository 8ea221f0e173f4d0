/*
 * Reads a WAV file in two stages. The constructor walks the chunks once, keeps the format, the
 * sample data and the first loop, refuses kinds that can't be decoded, and passes the measures to
 * Describe. Decode later turns the kept bytes into 16-bit samples. These bytes are a view into the
 * caller's array, not a copy, so the array must not change in between.
 */
using System.Buffers.Binary;

namespace Stagehand;

/// <summary>A WAV file with plain samples: whole numbers of 8 to 32 bits, or floats.</summary>
sealed class WavFile : SoundFile
{
    const int Whole = 1, Float = 3, Extended = 0xFFFE;

    readonly ReadOnlyMemory<byte> m_Data;
    readonly int m_Kind;
    readonly int m_Bits;

    public WavFile(byte[] bytes)
    {
        if (bytes.Length < 12 || !bytes.AsSpan(8, 4).SequenceEqual("WAVE"u8))
            throw new BadDataException("its head isn't that of a WAV file");
        ReadOnlySpan<byte> format = default;
        long loopStart = 0, loopEnd = 0;
        for (int at = 12; at + 8 <= bytes.Length;)
        {
            ReadOnlySpan<byte> chunk = bytes.AsSpan(at, 4);
            uint length = BinaryPrimitives.ReadUInt32LittleEndian(bytes.AsSpan(at + 4));
            at += 8;
            // Compared as long, so a length above int.MaxValue is refused here and the casts below
            // can't overflow.
            if (length > bytes.Length - at)
                throw new BadDataException($"it is cut off: {length} bytes should follow, {bytes.Length - at} do");
            ReadOnlySpan<byte> body = bytes.AsSpan(at, (int)length);
            if (chunk.SequenceEqual("fmt "u8) && length >= 16)
                format = body;
            else if (chunk.SequenceEqual("data"u8))
                m_Data = bytes.AsMemory(at, (int)length);
            else if (chunk.SequenceEqual("smpl"u8) && length >= 60 && BinaryPrimitives.ReadUInt32LittleEndian(body[28..]) > 0)
            {
                loopStart = BinaryPrimitives.ReadUInt32LittleEndian(body[44..]);
                // The file names the last frame that is played, so the end is one more: 0 to 99
                // gives 100. The long keeps the highest uint from wrapping to 0.
                loopEnd = BinaryPrimitives.ReadUInt32LittleEndian(body[48..]) + 1L;
            }
            // Chunks begin at even places; the last one may lack its filling byte.
            at = (int)Math.Min(at + (long)length + (length & 1), bytes.Length);
        }
        if (format.IsEmpty)
            throw new BadDataException("it doesn't say what its samples are");
        m_Kind = BinaryPrimitives.ReadUInt16LittleEndian(format);
        // An extended format holds its real kind at byte 24; a shorter one stays Extended and is
        // refused below.
        if (m_Kind == Extended && format.Length >= 26)
            m_Kind = BinaryPrimitives.ReadUInt16LittleEndian(format[24..]);
        m_Bits = BinaryPrimitives.ReadUInt16LittleEndian(format[14..]);
        if ((m_Kind, m_Bits) is not ((Whole, 8 or 16 or 24 or 32) or (Float, 32)))
            throw new BadDataException($"its samples are of kind {m_Kind} with {m_Bits} bits; use whole numbers of 8 to 32 bits, or floats of 32");
        int channels = BinaryPrimitives.ReadUInt16LittleEndian(format[2..]);
        uint rate = BinaryPrimitives.ReadUInt32LittleEndian(format[4..]);
        // Division drops an unfinished last frame: 10 bytes of 16-bit stereo make 2 frames. Max
        // avoids dividing by zero when there are no channels.
        Describe(channels, (int)Math.Min(rate, int.MaxValue), m_Data.Length / Math.Max(1, channels * m_Bits / 8), loopStart, loopEnd);
    }

    public override void Decode(Span<short> samples, Action<int> ready)
    {
        ReadOnlySpan<byte> data = m_Data.Span;
        int size = m_Bits / 8;
        for (int i = 0; i < samples.Length; i++)
        {
            // Channels are interleaved, so i counts single samples, not frames.
            ReadOnlySpan<byte> sample = data.Slice(i * size, size);
            samples[i] = m_Kind == Float
                ? ToSample(BinaryPrimitives.ReadSingleLittleEndian(sample))
                // The two highest bytes are all that is kept; 8 bits alone have their zero in the middle.
                : size == 1 ? (short)((sample[0] - 128) << 8) : BinaryPrimitives.ReadInt16LittleEndian(sample[^2..]);
        }
        ready(FrameCount);
    }
}
