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
        if (File.Exists(file) && ReadNote(note) is (string kept, uint crc) && kept == hash)
            return new(name, hash, crc);

        using MemoryStream bytes = new();
        BundleWriter.Write(bytes, sorted.Select(asset => (Describe(asset), asset.Bytes)));
        PackedBundle packed = new(name, hash, Checksum.Of(bytes.GetBuffer().AsSpan(0, (int)bytes.Length)));
        File.Delete(note);
        SafeFile.WriteBytes(file, bytes.GetBuffer().AsSpan(0, (int)bytes.Length));
        SafeFile.WriteText(note, $"{hash} {packed.Crc}");
        return packed;
    }

    /// <summary>Takes away the bundles that nobody packs any more. What has no note of ours isn't ours.</summary>
    public void RemoveAllBut(string[] names)
    {
        foreach (string note in Directory.GetFiles(folder, $"*{NoteExtension}"))
        {
            string bundle = note[..^NoteExtension.Length];
            if (names.Contains(Path.GetFileName(bundle)) || ReadNote(note) is null)
                continue;
            File.Delete(bundle);
            File.Delete(note);
        }
    }

    /// <summary>Null when there is none, or when it is something else.</summary>
    static (string Hash, uint Crc)? ReadNote(string note) =>
        File.Exists(note) && File.ReadAllText(note).Split(' ') is [{ Length: 32 } hash, string text] && uint.TryParse(text, out uint crc) ? (hash, crc) : null;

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
