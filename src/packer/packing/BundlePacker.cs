using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Packer;

/// <summary>A bundle that has been packed. By the fingerprint the game tells whether a file is the wanted version.</summary>
readonly record struct PackedBundle(string Name, Fingerprint File);

/// <summary>Writes the bundles into a folder, and only those whose contents have changed.</summary>
sealed class BundlePacker(string folder)
{
    /// <summary>The extension of the note that lies beside each bundle and tells what is in it.</summary>
    public const string NoteExtension = ".hash";

    public PackedBundle Pack(string name, IEnumerable<PackedAsset> assets)
    {
        PackedAsset[] sorted = [.. assets.OrderBy(asset => asset.Source.Path, StringComparer.Ordinal)];
        string hash = HashOf(sorted), file = Path.Combine(folder, name), note = file + NoteExtension;
        // The note is written last, so a bundle that was cut off is written again.
        if (File.Exists(file) && ReadNote(note) is (string kept, Fingerprint written) && kept == hash)
            return new(name, written);

        using MemoryStream bytes = new();
        BundleWriter.Write(bytes, sorted.Select(asset => (Describe(asset), asset.Bytes)));
        bytes.Position = 0;
        Fingerprint print = Fingerprint.Of(bytes);
        File.Delete(note);
        SafeFile.WriteBytes(file, bytes.GetBuffer().AsSpan(0, (int)bytes.Length));
        SafeFile.WriteText(note, string.Create(CultureInfo.InvariantCulture, $"{hash} {print.Hash:x32} {print.Crc}"));
        return new(name, print);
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

    /// <summary>Reads the note beside a bundle. Null when there is none, or when it is something else.</summary>
    static (string Hash, Fingerprint File)? ReadNote(string note) =>
        File.Exists(note) && File.ReadAllText(note).Split(' ') is [{ Length: 32 } hash, { Length: 32 } file, string sum]
        && UInt128.TryParse(file, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out UInt128 version) && uint.TryParse(sum, CultureInfo.InvariantCulture, out uint crc)
            ? (hash, new(version, crc))
            : null;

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
