using System.IO.Compression;
using System.IO.Hashing;
using System.Text.Json;

namespace Stagehand;

/// <summary>
/// Assets that are shipped and loaded together. A bundle can come from anywhere: what it says is checked before anything is
/// made from it, and whatever is wrong ends with a <see cref="BadDataException"/>. Any thread may read.
/// </summary>
public sealed class Bundle : IAssetSource, IDisposable
{
    const int MostAssets = 100_000, LargestAsset = 256 << 20;

    readonly Lock m_Lock = new();
    readonly ZipArchive m_Zip;
    readonly Dictionary<string, StoredAsset> m_Assets = [], m_Named = [];

    Bundle(string name, ZipArchive zip) => (Name, m_Zip) = (name, zip);

    /// <summary>The name of the bundle's file.</summary>
    public string Name { get; }

    /// <summary>Whether something in the bundle turned out to be damaged when it was read. Whoever can get it anew should.</summary>
    public bool IsDamaged { get; private set; }

    public IEnumerable<string> AssetPaths => m_Assets.Values.Select(asset => asset.Path).Distinct();

    public static Bundle Open(string file)
    {
        try
        {
            return Open(Path.GetFileName(file), File.OpenRead(file));
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            throw new BadDataException($"the bundle '{file}' can't be read: {exception.Message}", exception);
        }
    }

    /// <summary>Opens a bundle in the background.</summary>
    public static BundleLoad OpenAsync(string file) => new(file);

    /// <summary>Opens a bundle from a stream, which is closed with it, or at once when it holds no bundle.</summary>
    public static Bundle Open(string name, Stream stream)
    {
        ZipArchive? zip = null;
        try
        {
            zip = new ZipArchive(stream, ZipArchiveMode.Read);
            Bundle bundle = new(name, zip);
            bundle.ReadManifest();
            return bundle;
        }
        catch (Exception exception)
        {
            zip?.Dispose();
            stream.Dispose();
            if (exception is InvalidDataException or JsonException or BadDataException)
                throw new BadDataException($"'{name}' is no bundle, or damaged: {exception.Message}", exception);
            throw;
        }
    }

    public StoredAsset? Find(string guidOrPath) => m_Assets.GetValueOrDefault(guidOrPath);

    public StoredAsset? FindNamed(string name) => m_Named.GetValueOrDefault(name);

    /// <summary>Closes the file. What has been loaded from it stays.</summary>
    public void Dispose()
    {
        lock (m_Lock)
            m_Zip.Dispose();
    }

    void ReadManifest()
    {
        BundleManifest manifest = JsonSerializer.Deserialize(Read(BundleManifest.Entry).Span, BundleJson.Default.BundleManifest) ?? throw new BadDataException("its manifest is empty");
        if (manifest.Assets.Length > MostAssets)
            throw new BadDataException($"it lists {manifest.Assets.Length} assets");
        foreach (BundledAsset? asset in manifest.Assets)
        {
            if (asset is null)
                throw new BadDataException("it lists an asset that isn't one");
            StoredAsset stored = new(asset.Guid, asset.Path, asset.Format, () => Read(asset.Entry)) { WasGood = true };
            if (!m_Assets.TryAdd(asset.Guid, stored) || !m_Assets.TryAdd(asset.Path, stored) || asset.Name is not null && !m_Named.TryAdd(asset.Name, stored))
                throw new BadDataException($"it lists '{asset.Path}' twice, or another asset under the same name");
            if (asset.Format == AssetFormats.Scene)
                m_Assets.TryAdd(AssetPath.ToScenePath(asset.Path), stored);
        }
    }

    ReadOnlyMemory<byte> Read(string name)
    {
        try
        {
            // All entries are read through one stream, so threads have to take turns.
            lock (m_Lock)
                return ReadEntry(m_Zip.GetEntry(name) ?? throw new BadDataException($"'{name}' is missing"));
        }
        catch (Exception exception) when (exception is InvalidDataException or IOException or ObjectDisposedException)
        {
            IsDamaged |= exception is not ObjectDisposedException;
            throw new BadDataException($"'{name}' can't be read from the bundle '{Name}': {exception.Message}", exception);
        }
    }

    static byte[] ReadEntry(ZipArchiveEntry entry)
    {
        if (entry.Length > LargestAsset)
            throw new BadDataException($"'{entry.FullName}' would be {entry.Length} bytes long");
        byte[] bytes = new byte[entry.Length];
        using Stream stream = entry.Open();
        // What an entry says of its length needn't be true.
        if (stream.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false) < bytes.Length || stream.ReadByte() >= 0)
            throw new InvalidDataException("it isn't as long as it says");
        // The zip reader itself doesn't compare the checksum.
        if (Crc32.HashToUInt32(bytes) != entry.Crc32)
            throw new InvalidDataException("it isn't what was written");
        return bytes;
    }
}
