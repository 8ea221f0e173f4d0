using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text;

namespace Stagehand;

/// <summary>The bytes of a stored sound: its file as it is, or behind a few bytes that say how it is to be played.</summary>
public static class StoredSound
{
    /// <summary>The first four bytes of a stored sound that says how it is to be played: "play", with which no sound file begins.</summary>
    const uint Mark = 0x79616C70;

    readonly record struct Header(uint Mark, float Volume, int LoopStart, int LoopEnd, int TakesLength);

    /// <summary>The bytes of a sound file with the way it is to be played. A loop end of 0 leaves the loop as the file has it.</summary>
    /// <param name="otherTakes">The GUIDs of the other recordings of the same sound.</param>
    public static byte[] Write(ReadOnlySpan<byte> file, float volume, int loopStart = 0, int loopEnd = 0, params ReadOnlySpan<string> otherTakes)
    {
        byte[] takes = Encoding.UTF8.GetBytes(string.Join(' ', otherTakes));
        Header header = new(Mark, volume, loopStart, loopEnd, takes.Length);
        return [.. MemoryMarshal.AsBytes(new ReadOnlySpan<Header>(in header)), .. takes, .. file];
    }

    /// <summary>Reads the bytes of a stored sound. The name is what the log calls it when something is wrong with it.</summary>
    internal static AssetContent Read(string name, ReadOnlySpan<byte> bytes)
    {
        if (!MemoryMarshal.TryRead(bytes, out Header header) || header.Mark != Mark)
            return new FinishedAsset(SoundClip.Read(name, bytes.ToArray()));
        string[] otherTakes = TakesOf(bytes);
        SoundClip clip = SoundClip.Read(name, bytes[(Unsafe.SizeOf<Header>() + header.TakesLength)..].ToArray());
        clip.Volume = header.Volume;
        if (header.LoopEnd != 0)
        {
            if (header.LoopStart < 0 || header.LoopEnd <= header.LoopStart || header.LoopEnd > clip.FrameCount)
                throw new BadDataException($"it can't loop from {header.LoopStart} to {header.LoopEnd}: it has {clip.FrameCount} samples");
            clip.SetLoop(header.LoopStart, header.LoopEnd);
        }
        return new SoundContent(clip, otherTakes);
    }

    /// <summary>The GUIDs of the other recordings of the same sound.</summary>
    public static string[] TakesOf(ReadOnlySpan<byte> bytes)
    {
        if (!MemoryMarshal.TryRead(bytes, out Header header) || header.Mark != Mark || header.TakesLength == 0)
            return [];
        int start = Unsafe.SizeOf<Header>();
        if (header.TakesLength < 0 || header.TakesLength > bytes.Length - start)
            throw new BadDataException("the list of its takes is damaged");
        return Encoding.UTF8.GetString(bytes.Slice(start, header.TakesLength)).Split(' ');
    }
}

/// <summary>A stored sound that says how it is to be played. If it was recorded several times, its other takes are loaded with it.</summary>
sealed class SoundContent(SoundClip clip, string[] otherTakes) : AssetContent
{
    readonly SoundClip?[] m_Others = new SoundClip?[otherTakes.Length];

    public override IEnumerable<string> Uses => otherTakes;

    public override EngineObject Make() => clip;

    public override void Fill(AssetBuild build)
    {
        for (int i = 0; i < otherTakes.Length; i++)
            m_Others[i] = build.Get(otherTakes[i]) as SoundClip;
    }

    /// <summary>Brings the takes of a sound together: the first that is complete does it for all of them.</summary>
    public override void Finish()
    {
        if (otherTakes.Length == 0 || clip.Takes is not null)
            return;
        SoundClip[] all = [.. m_Others.OfType<SoundClip>().Append(clip).OrderBy(Assets.GuidOf, StringComparer.Ordinal)];
        SoundTakes takes = new(Assets.GuidOf(all[0]), all);
        Array.ForEach(all, take => take.Takes = takes);
    }
}
