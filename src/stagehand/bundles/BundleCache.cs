namespace Stagehand;

/// <summary>Bundles that came from elsewhere, kept between sessions: each by its name and its version, which is a hash of its file.</summary>
public static class BundleCache
{
    const long Largest = 1L << 30;
    const int VersionLength = 32;

    static string? Folder => Session.Current.Settings.DataFolder is { } data ? Path.Combine(data, "bundles") : null;

    /// <summary>The file with that version of the bundle, or null.</summary>
    public static string? Find(string name, UInt128 version) => FileOf(name, version) is { } file && File.Exists(file) ? file : null;

    /// <summary>
    /// A request for the bundle, to be sent. Once it has succeeded, the bundle is kept; one that isn't just what was wanted ends in
    /// an error. A session that keeps nothing doesn't keep this either: then there is no request.
    /// </summary>
    /// <param name="crc">0 when nobody knows it.</param>
    public static WebRequest? Fetch(string address, string name, UInt128 version, uint crc) => FileOf(name, version) is not { } file ? null : new(address)
    {
        File = file,
        Limit = Largest,
        FollowsRedirects = true,
        Check = stream =>
        {
            Fingerprint came = Fingerprint.Of(stream);
            if (came.Hash != version || crc != 0 && came.Crc != crc)
                throw new BadDataException($"What came isn't the wanted version of the bundle '{name}'.");
        },
    };

    public static void Remove(string name, UInt128 version)
    {
        RemoveLeftovers();
        if (Find(name, version) is { } file)
            File.Delete(file);
    }

    /// <summary>Takes away all other versions of the bundle.</summary>
    public static void RemoveAllBut(string name, UInt128 version)
    {
        RemoveLeftovers();
        if (Find(name, version) is not { } kept)
            return;
        string start = kept[..^VersionLength];
        foreach (string file in Directory.GetFiles(Folder!))
        {
            // Another bundle's name can begin like this one's.
            if (file != kept && file.StartsWith(start, StringComparison.Ordinal) && IsVersion(file.AsSpan(start.Length)))
                File.Delete(file);
        }
    }

    /// <summary>What a run that broke off had of a download is worth nothing, and may be long.</summary>
    static void RemoveLeftovers()
    {
        if (Folder is { } folder && Directory.Exists(folder))
            SafeFile.RemoveLeftovers(folder);
    }

    static bool IsVersion(ReadOnlySpan<char> rest) => rest.Length == VersionLength && !rest.ContainsAnyExcept("0123456789abcdef");

    /// <summary>Names come from outside; none of them leads out of the folder.</summary>
    static string? FileOf(string name, UInt128 version) => Folder is { } folder ? Path.Combine(folder, $"{Uri.EscapeDataString(name)}.{version:x32}") : null;
}
