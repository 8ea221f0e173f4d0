using System.Security.Cryptography;
using System.Text;

namespace Packer;

/// <summary>What a bundle came to: the hash of what is in it, and the checksum of its file.</summary>
readonly record struct PackedBundle(string Name, string Hash, uint Crc);

/// <summary>Writes the bundles into a folder, and only those whose contents have changed.</summary>
sealed class BundlePacker(string folder)
{
    /// <summary>Beside each bundle lies a note of what is in it.</summary>
    public const string NoteExtension = ".hash";

    public PackedBundle Pack(string name, IEnumerable<PackedAsset> assets)
    {
        PackedAsset[] sorted = [.. assets.OrderBy(asset => asset.Source.Path, StringComparer.Ordinal)];
        string hash = HashOf(sorted), file = Path.Combine(folder, name), note = file + NoteExtension;
        // The note is written last, so a bundle that was cut off is written again.
        if (File.Exists(file) && File.Exists(note) && File.ReadAllText(note).Split(' ') is [string kept, string crc] && kept == hash)
            return new(name, hash, uint.Parse(crc));

        using MemoryStream bytes = new();
        BundleWriter.Write(bytes, sorted.Select(asset => (Describe(asset), asset.Bytes)));
        PackedBundle packed = new(name, hash, Checksum.Of(bytes.GetBuffer().AsSpan(0, (int)bytes.Length)));
        File.Delete(note);
        SafeFile.WriteBytes(file, bytes.GetBuffer().AsSpan(0, (int)bytes.Length));
        SafeFile.WriteText(note, $"{hash} {packed.Crc}");
        return packed;
    }

    static BundledAsset Describe(PackedAsset asset) => new(asset.Stored.Path, asset.Stored.Guid, asset.Stored.Format, asset.Stored.Path, asset.Name);

    static string HashOf(PackedAsset[] assets)
    {
        using IncrementalHash hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        foreach (PackedAsset asset in assets)
        {
            hash.AppendData(Encoding.UTF8.GetBytes($"{asset.Stored.Path}|{asset.Stored.Guid}|{asset.Stored.Format}|{asset.Name}|{asset.Bytes.Length}\n"));
            hash.AppendData(asset.Bytes.Span);
        }
        return AssetGuid.Short(hash.GetHashAndReset());
    }
}
