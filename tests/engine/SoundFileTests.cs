/*
 * Checks how SoundClip.Read turns WAV and Ogg Vorbis bytes into clips and how it refuses bad ones.
 * Wav builds files in memory with chosen faults, and Tap reads a real Vorbis file that is then cut
 * or altered. Good files are played through Hear, so the comparison covers the samples that come
 * out and not just the fields of the clip. Files refused while reading throw BadDataException,
 * while damage met only during playing ends in silence and a log message.
 */
using System.Buffers.Binary;

namespace Tests.Engine;

/// <summary>Which files become clips, and which are refused and why.</summary>
public sealed class SoundFileTests : TestSession
{
    /// <summary>
    /// Reads a fresh array on each call, so TapThatClaims may write into what it gets.
    /// </summary>
    static byte[] Tap
    {
        get
        {
            using Stream stream = typeof(SoundFileTests).Assembly.GetManifestResourceStream("tap.ogg")!;
            byte[] bytes = new byte[stream.Length];
            stream.ReadExactly(bytes);
            return bytes;
        }
    }

    /// <summary>
    /// Writes a WAV with an fmt chunk, a smpl chunk if loopStart isn't negative, and a data chunk.
    /// If claimed is given, it is written as the length of the data in place of the true one, which
    /// makes a file that seems cut off.
    /// </summary>
    internal static byte[] Wav(int kind, int bits, byte[] data, int channels = 1, int rate = 44100, int? claimed = null, int loopStart = -1, int loopEnd = 0)
    {
        using MemoryStream stream = new();
        BinaryWriter file = new(stream);
        // The four dashes stand where the size of the whole file belongs, so these files carry no
        // true size there.
        file.Write("RIFF----WAVEfmt "u8);
        file.Write(16);
        file.Write((short)kind);
        file.Write((short)channels);
        file.Write(rate);
        // Bytes per second, then bytes per frame: mono with 16 bits at 44100 gives 88200 and 2.
        file.Write(rate * channels * bits / 8);
        file.Write((short)(channels * bits / 8));
        file.Write((short)bits);
        if (loopStart >= 0)
        {
            file.Write("smpl"u8);
            // The chunk has 36 bytes of head and 24 for one loop. Byte 28 holds the number of
            // loops, 44 the first frame and 48 the last.
            file.Write(60);
            byte[] loop = new byte[60];
            loop[28] = 1;
            BinaryPrimitives.WriteInt32LittleEndian(loop.AsSpan(44), loopStart);
            BinaryPrimitives.WriteInt32LittleEndian(loop.AsSpan(48), loopEnd);
            file.Write(loop);
        }
        file.Write("data"u8);
        file.Write(claimed ?? data.Length);
        file.Write(data);
        return stream.ToArray();
    }

    /// <summary>
    /// Recording begins before Play and no tick lies between, so the first sample recorded is the
    /// first of the clip. What comes after the clip's length is cut off.
    /// </summary>
    float[] Hear(SoundClip clip)
    {
        using SoundRecording sound = new(Session);
        SoundSource source = new SceneObject().Add<SoundSource>();
        source.Clip = clip;
        source.Play();
        Until("the clip has ended", () => !source.IsPlaying);
        return sound.Left[..clip.FrameCount];
    }

    /// <summary>
    /// The bytes spell 0, a half and minus a half in each format. With 8 bits, 128 is zero and 192
    /// gives 64 / 128 = 0.5; with 16 bits, 0 and 64 make 16384 / 32768 = 0.5.
    /// </summary>
    [Theory]
    [InlineData(1, 8, new byte[] { 128, 192, 64 })]
    [InlineData(1, 16, new byte[] { 0, 0, 0, 64, 0, 192 })]
    [InlineData(1, 24, new byte[] { 0, 0, 0, 0, 0, 64, 0, 0, 192 })]
    [InlineData(1, 32, new byte[] { 0, 0, 0, 0, 0, 0, 0, 64, 0, 0, 0, 192 })]
    [InlineData(3, 32, new byte[] { 0, 0, 0, 0, 0, 0, 0, 63, 0, 0, 0, 191 })]
    public void Every_common_kind_of_wav_sounds_the_same(int kind, int bits, byte[] data) =>
        Assert.Equal([0, 0.5f, -0.5f], Hear(SoundClip.Read("wav", Wav(kind, bits, data))));

    [Fact]
    public void Vorbis_and_loop_points_are_read()
    {
        SoundClip tap = SoundClip.Read("tap", Tap);
        // A file without loop points loops as a whole, from 0 to its frame count.
        Assert.Equal((1, 44100, 0, tap.FrameCount), (tap.Channels, tap.SampleRate, tap.LoopStart, tap.LoopEnd));
        float[] heard = Hear(tap);
        // A tap is loudest near its beginning and then dies away.
        Assert.InRange(heard[..4000].Max(), 0.1, 0.8);
        Assert.InRange(heard[^200..].Max(), 0, 0.01);

        SoundClip loop = SoundClip.Read("loop", Wav(1, 8, new byte[100], loopStart: 20, loopEnd: 79));
        // The file names the last frame that belongs to the loop, the clip the first one after it,
        // so 79 becomes 80.
        Assert.Equal((20, 80), (loop.LoopStart, loop.LoopEnd));
    }

    /// <summary>
    /// The reason must name the actual fault, so the files are sound apart from one thing. The
    /// scratch sets byte 300 to zero and keeps the length. The file that claims 2^40 frames, about
    /// 288 days, has a matching checksum, so only the claim can give it away.
    /// </summary>
    public static TheoryData<string, byte[], string> Damaged => new()
    {
        { "no sound at all", "hello, this is a letter"u8.ToArray(), "neither WAV nor Ogg Vorbis" },
        { "nothing", [], "neither WAV nor Ogg Vorbis" },
        { "a cut WAV", Wav(1, 16, new byte[100], claimed: 2_000_000_000), "cut off: 2000000000 bytes should follow, 100 do" },
        { "an empty WAV", Wav(1, 16, []), "empty" },
        { "six channels", Wav(1, 16, new byte[120], channels: 6), "6 channels" },
        { "no rate", Wav(1, 16, new byte[120], rate: 0), "0 samples a second" },
        { "packed samples", Wav(2, 4, new byte[120]), "kind 2 with 4 bits" },
        { "a cut Vorbis", Tap[..^100], "cut off" },
        { "only the head of a Vorbis", Tap[..40], "cut off" },
        { "a Vorbis with a scratch", [.. Tap[..300], 0, .. Tap[301..]], "damaged" },
        { "hours of Vorbis", TapThatClaims(1L << 40), "claims to last" },
    };

    [Theory]
    [MemberData(nameof(Damaged))]
    public void A_damaged_file_is_refused_with_the_reason(string name, byte[] bytes, string reason)
    {
        string message = Assert.Throws<BadDataException>(() => SoundClip.Read(name, bytes)).Message;
        Assert.Contains(name, message);
        Assert.Contains(reason, message);
    }

    [Fact]
    public void A_sound_that_is_damaged_inside_falls_silent_and_says_so()
    {
        // The file claims exactly one second but holds less sound. Reading accepts it, and the gap
        // shows only in playing, as silence over the last 20000 frames and one message.
        SoundClip clip = SoundClip.Read("scratched", TapThatClaims(44100));
        Assert.Equal(1, clip.Length);
        Assert.All(Hear(clip)[^20000..], sample => Assert.Equal(0, sample));
        Assert.Contains("'scratched' is damaged", Assert.Single(TakeLog()));
    }

    /// <summary>A file whose last page names another length, with the checksum that belongs to it.</summary>
    static byte[] TapThatClaims(long frames)
    {
        byte[] bytes = Tap;
        // The last page runs to the end of the file, so this span is exactly what its checksum
        // covers.
        Span<byte> page = bytes.AsSpan(bytes.AsSpan().LastIndexOf("OggS"u8));
        BinaryPrimitives.WriteInt64LittleEndian(page[6..], frames);
        // The checksum is worked out with its own four bytes set to zero, so they have to be
        // cleared before the loop.
        page.Slice(22, 4).Clear();
        uint sum = 0;
        foreach (byte value in page)
        {
            // An Ogg checksum is a CRC-32 that takes the highest bit first, starts at zero and
            // isn't inverted at the end, so the usual CRC-32 of zip files would give another
            // value.
            sum ^= (uint)value << 24;
            for (int bit = 0; bit < 8; bit++)
                sum = sum << 1 ^ ((sum & 0x80000000) != 0 ? 0x04C11DB7u : 0);
        }
        BinaryPrimitives.WriteUInt32LittleEndian(page[22..], sum);
        return bytes;
    }
}
