using System.IO.Compression;
using System.Text.Json;

namespace Stagehand;

/// <summary>Writes bundles: zip files with a manifest. The same assets give the same bytes, wherever and whenever.</summary>
public static class BundleWriter
{
    static readonly DateTimeOffset s_NoTime = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>The kinds of files that aren't compressed once more: sounds and pictures are small already.</summary>
    static readonly string[] s_Packed = [".ogg", ".png", ".jpg"];

    public static void Write(Stream to, IEnumerable<(BundledAsset Asset, ReadOnlyMemory<byte> Bytes)> assets)
    {
        (BundledAsset Asset, ReadOnlyMemory<byte> Bytes)[] sorted = [.. assets.OrderBy(asset => asset.Asset.Entry, StringComparer.Ordinal)];
        using ZipArchive zip = new(to, ZipArchiveMode.Create, leaveOpen: true);
        BundleManifest manifest = new([.. sorted.Select(asset => asset.Asset)]);
        Add(zip, BundleManifest.Entry, JsonSerializer.SerializeToUtf8Bytes(manifest, BundleJson.Default.BundleManifest));
        foreach ((BundledAsset asset, ReadOnlyMemory<byte> bytes) in sorted)
            Add(zip, asset.Entry, bytes);
    }

    static void Add(ZipArchive zip, string name, ReadOnlyMemory<byte> bytes)
    {
        ZipArchiveEntry entry = zip.CreateEntry(name, s_Packed.Contains(Path.GetExtension(name)) ? CompressionLevel.NoCompression : CompressionLevel.Optimal);
        entry.LastWriteTime = s_NoTime;
        // Rights that a file would have here mean nothing elsewhere.
        entry.ExternalAttributes = 0;
        using Stream stream = entry.Open();
        stream.Write(bytes.Span);
    }
}
