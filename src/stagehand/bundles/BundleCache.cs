namespace Stagehand;

/// <summary>Bundles that came from elsewhere, kept between sessions: each by its name and its version, which is a hash of its file.</summary>
public static class BundleCache
{
    const long Largest = 1L << 30;
    const int VersionLength = 32;

    /// <summary>What stands behind the file name of a bundle with a fault in it. Such a file stays until a whole one has come.</summary>
    const string Damaged = ".damaged";

    /// <summary>The folder of the kept bundles; null in a session that keeps nothing.</summary>
    static readonly PerSession<string?> s_Folder = new(FindFolder);

    /// <summary>The file with that version of the bundle, or null. One with a fault in it is better than none.</summary>
    public static string? Find(string name, UInt128 version) =>
        FileOf(name, version) is not { } file ? null : File.Exists(file) ? file : File.Exists(file + Damaged) ? file + Damaged : null;

    /// <summary>Whether the kept file of that version has a fault: whoever can get another one should.</summary>
    public static bool IsDamaged(string name, UInt128 version) => Find(name, version)?.EndsWith(Damaged, StringComparison.Ordinal) == true;

    /// <summary>Notes that the kept file of that version has a fault. The bundle has to be closed by then.</summary>
    public static void MarkDamaged(string name, UInt128 version)
    {
        if (FileOf(name, version) is { } file && File.Exists(file))
            File.Move(file, file + Damaged, overwrite: true);
    }

    /// <summary>
    /// A request for the bundle, to be sent. Once it has succeeded, the bundle is kept; one that isn't just what was wanted ends in
    /// an error. A session that keeps nothing doesn't keep this either: then there is no request.
    /// </summary>
    /// <param name="crc">The <see cref="Fingerprint.Crc"/> of the file, or 0 when nobody knows it.</param>
    public static WebRequest? RequestFor(string address, string name, UInt128 version, uint crc) => FileOf(name, version) is not { } file ? null : new(address)
    {
        AnswerFile = file,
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
        while (Find(name, version) is { } file)
            File.Delete(file);
    }

    /// <summary>Takes away all other versions of the bundle, once this one is there without a fault.</summary>
    public static void RemoveAllBut(string name, UInt128 version)
    {
        if (Find(name, version) is not { } kept || IsDamaged(name, version))
            return;
        string start = kept[..^VersionLength];
        foreach (string file in Directory.GetFiles(s_Folder.Value!))
        {
            // Another bundle's name can begin like this one's.
            if (file != kept && file.StartsWith(start, StringComparison.Ordinal) && IsVersion(file.AsSpan(start.Length)))
                File.Delete(file);
        }
    }

    /// <summary>Finds the folder for the bundles and tidies it up: what a run that broke off had of a download is worth nothing, and may have filled the disk.</summary>
    static string? FindFolder()
    {
        if (Session.Current.Settings.DataFolder is not { } data)
            return null;
        string folder = Path.Combine(data, "bundles");
        SafeFile.RemoveLeftovers(folder, isOwn: true);
        return folder;
    }

    static bool IsVersion(ReadOnlySpan<char> rest)
    {
        if (rest.EndsWith(Damaged))
            rest = rest[..^Damaged.Length];
        return rest.Length == VersionLength && !rest.ContainsAnyExcept("0123456789abcdef");
    }

    /// <summary>The path for that version of the bundle; null in a session that keeps nothing. Names come from outside, and none of them leads out of the folder.</summary>
    static string? FileOf(string name, UInt128 version) => s_Folder.Value is { } folder ? Path.Combine(folder, $"{Uri.EscapeDataString(name)}.{version:x32}") : null;
}
