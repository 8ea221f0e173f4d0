using System.Buffers.Binary;

namespace Stagehand;

/// <summary>
/// Checks whether an Ogg file is whole. It is a row of pages, each with a checksum; after a damaged one the decoder looks for the next good
/// page, and can do so for ever. So it only gets files that are whole.
/// </summary>
static class OggPages
{
    const int Head = 27, Checksum = 22, IsLast = 4;

    static readonly uint[] s_Remainders = [.. Enumerable.Range(0, 256).Select(RemainderOf)];

    public static void Check(ReadOnlySpan<byte> file)
    {
        bool isComplete = false;
        while (file.StartsWith("OggS"u8) && LengthOf(file) is { } length && length <= file.Length)
        {
            if (ChecksumOf(file[..length]) != BinaryPrimitives.ReadUInt32LittleEndian(file[Checksum..]))
                throw new BadDataException("a part of it is damaged");
            isComplete = (file[5] & IsLast) != 0;
            file = file[length..];
        }
        if (!isComplete || !file.IsEmpty)
            throw new BadDataException("it is cut off: its last page is missing");
    }

    /// <summary>The length of the page in bytes; null when not even its head is there.</summary>
    static int? LengthOf(ReadOnlySpan<byte> page)
    {
        if (page.Length < Head || page.Length < Head + page[Head - 1])
            return null;
        int length = Head + page[Head - 1];
        foreach (byte part in page[Head..length])
            length += part;
        return length;
    }

    /// <summary>The checksum that the page should have. The four bytes where it stands count as 0.</summary>
    static uint ChecksumOf(ReadOnlySpan<byte> page)
    {
        uint sum = Add(0, page[..Checksum]);
        return Add(Add(sum, [0, 0, 0, 0]), page[(Checksum + sizeof(uint))..]);
    }

    static uint Add(uint sum, ReadOnlySpan<byte> bytes)
    {
        foreach (byte value in bytes)
            sum = sum << 8 ^ s_Remainders[sum >> 24 ^ value];
        return sum;
    }

    static uint RemainderOf(int value)
    {
        uint sum = (uint)value << 24;
        for (int bit = 0; bit < 8; bit++)
            sum = sum << 1 ^ ((sum & 0x80000000) != 0 ? 0x04C11DB7u : 0);
        return sum;
    }
}
