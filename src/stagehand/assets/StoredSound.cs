using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Stagehand;

/// <summary>A sound file as it is, or behind a few bytes that say how it is to be played.</summary>
public static class StoredSound
{
    /// <summary>"play", which no sound file begins with.</summary>
    const uint Mark = 0x79616C70;

    readonly record struct Header(uint Mark, float Volume, int LoopStart, int LoopEnd);

    /// <summary>A loop end of 0 leaves the loop as the file has it.</summary>
    public static byte[] Write(ReadOnlySpan<byte> file, float volume, int loopStart = 0, int loopEnd = 0)
    {
        Header header = new(Mark, volume, loopStart, loopEnd);
        return [.. MemoryMarshal.AsBytes(new ReadOnlySpan<Header>(in header)), .. file];
    }

    /// <summary>The name is what the log calls the sound when something is wrong with it.</summary>
    internal static SoundClip Read(string name, ReadOnlySpan<byte> bytes)
    {
        if (!MemoryMarshal.TryRead(bytes, out Header header) || header.Mark != Mark)
            return SoundClip.Read(name, bytes.ToArray());
        SoundClip clip = SoundClip.Read(name, bytes[Unsafe.SizeOf<Header>()..].ToArray());
        clip.Volume = header.Volume;
        if (header.LoopEnd != 0)
        {
            if (header.LoopStart < 0 || header.LoopEnd <= header.LoopStart || header.LoopEnd > clip.FrameCount)
                throw new BadDataException($"it can't loop from {header.LoopStart} to {header.LoopEnd}: it has {clip.FrameCount} samples");
            clip.SetLoop(header.LoopStart, header.LoopEnd);
        }
        return clip;
    }
}
