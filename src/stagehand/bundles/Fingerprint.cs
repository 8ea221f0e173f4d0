using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Security.Cryptography;

namespace Stagehand;

/// <summary>
/// Tells whether a file is the one that was meant, and whether it has arrived as it was sent. The checksum is CRC-32C, the one
/// that processors have built in.
/// </summary>
public readonly record struct Fingerprint(UInt128 Hash, uint Crc)
{
    /// <summary>The fingerprint of all that comes from the stream.</summary>
    public static Fingerprint Of(Stream stream)
    {
        using IncrementalHash hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        uint crc = uint.MaxValue;
        byte[] part = new byte[64 << 10];
        // Only the last part isn't made of whole words.
        for (int count; (count = stream.ReadAtLeast(part, part.Length, throwOnEndOfStream: false)) > 0;)
        {
            hash.AppendData(part, 0, count);
            crc = Add(crc, part.AsSpan(0, count));
        }
        return new(BinaryPrimitives.ReadUInt128BigEndian(hash.GetHashAndReset()), ~crc);
    }

    static uint Add(uint crc, ReadOnlySpan<byte> bytes)
    {
        ReadOnlySpan<ulong> words = MemoryMarshal.Cast<byte, ulong>(bytes);
        foreach (ulong word in words)
            crc = BitOperations.Crc32C(crc, word);
        foreach (byte rest in bytes[(words.Length * sizeof(ulong))..])
            crc = BitOperations.Crc32C(crc, rest);
        return crc;
    }
}
