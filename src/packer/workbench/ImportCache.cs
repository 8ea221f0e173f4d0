using System.Reflection;
using System.Security.Cryptography;
using Packer.Art;

namespace Packer;

/// <summary>Keeps drawings that have been read, so that only changed ones are read again. Neither times nor names count, only what is in the file and how it is read.</summary>
sealed class ImportCache(string folder)
{
    static readonly Lazy<byte[]> s_Reader = new(HashOfReader);

    public ArtSheet Read(string file, string path, ArtSettings settings) => Read(File.ReadAllBytes(file), path, settings);

    public ArtSheet Read(byte[] source, string path, ArtSettings settings)
    {
        byte[] key = SHA256.HashData([.. SHA256.HashData(source), .. s_Reader.Value, .. BitConverter.GetBytes(settings.PixelsPerUnit), .. BitConverter.GetBytes(settings.LargestSize)]);
        string name = $"{Path.GetFileNameWithoutExtension(path)}-{AssetGuid.Of(path)[..8]}-", kept = Path.Combine(folder, name + AssetGuid.Short(key));
        if (TryRead(kept, path) is { } known)
            return known;
        MemoryStream written = new();
        CachedSheet.Write(written, SheetReader.Read(path, new MemoryStream(source), settings));
        byte[] bytes = written.ToArray();
        SafeFile.WriteBytes(kept, bytes);
        foreach (string old in Directory.GetFiles(folder, name + "*").Where(file => file != kept))
            File.Delete(old);
        // Keeping it rounds a little. Whoever packs it first has to get the same bytes as those who come later.
        return CachedSheet.Read(path, new MemoryStream(bytes));
    }

    /// <summary>Reads a drawing that was kept. Null when there is none, or when it is cut off or damaged: it is only a copy.</summary>
    static ArtSheet? TryRead(string kept, string path)
    {
        try
        {
            using FileStream? stream = File.Exists(kept) ? File.OpenRead(kept) : null;
            return stream is null ? null : CachedSheet.Read(path, stream);
        }
        catch (Exception exception) when (exception is IOException or BadDataException)
        {
            return null;
        }
    }

    /// <summary>The hash of the code that reads drawings. The project file embeds that code for this alone.</summary>
    static byte[] HashOfReader()
    {
        using IncrementalHash hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        Assembly packer = typeof(ImportCache).Assembly;
        foreach (string name in packer.GetManifestResourceNames().Order(StringComparer.Ordinal))
        {
            using Stream code = packer.GetManifestResourceStream(name)!;
            byte[] bytes = new byte[code.Length];
            code.ReadExactly(bytes);
            hash.AppendData(bytes);
        }
        return hash.GetHashAndReset();
    }
}
