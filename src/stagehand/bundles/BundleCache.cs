namespace Stagehand;

/// <summary>Bundles that came from elsewhere, kept between sessions: each by its name and its version, which is a hash of its contents.</summary>
public static class BundleCache
{
    /// <summary>The file with that version of the bundle, or null.</summary>
    public static string? Find(string name, UInt128 version) => FileOf(name, version) is { } file && File.Exists(file) ? file : null;

    /// <summary>A session that keeps nothing doesn't keep this either.</summary>
    public static void Add(string name, UInt128 version, ReadOnlySpan<byte> bytes)
    {
        if (FileOf(name, version) is { } file)
            SafeFile.WriteBytes(file, bytes);
    }

    /// <summary>Names come from outside; none of them leads out of the folder.</summary>
    static string? FileOf(string name, UInt128 version) =>
        Session.Current.Settings.DataFolder is { } data ? Path.Combine(data, "bundles", $"{Uri.EscapeDataString(name)}.{version:x32}") : null;
}
