namespace Stagehand;

/// <summary>
/// Writes whole files so that a crash or a full disk never costs the old contents: the new ones are written beside them,
/// made sure of, and swapped in.
/// </summary>
public static class SafeFile
{
    /// <param name="isPrivate">Nobody but the user can read it, from its first byte on. Folders of other systems see to that themselves.</param>
    public static void Write(string path, Action<Stream> write, bool isPrivate = false)
    {
        string full = Path.GetFullPath(path);
        Directory.CreateDirectory(Path.GetDirectoryName(full)!);
        string beside = $"{full}.{Environment.ProcessId}.new";
        try
        {
            FileStreamOptions how = new() { Mode = FileMode.Create, Access = FileAccess.ReadWrite };
            if (isPrivate && !OperatingSystem.IsWindows())
                how.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using (FileStream stream = new(beside, how))
            {
                write(stream);
                stream.Flush(flushToDisk: true);
            }
            File.Move(beside, full, overwrite: true);
            RemoveLeftovers(full);
        }
        catch
        {
            File.Delete(beside);
            throw;
        }
    }

    /// <summary>Why a write has failed: the disk is full, or its owner's part of it.</summary>
    public static bool IsDiskFull(Exception? failure)
    {
        const int NoSpace = 28, QuotaExceeded = 122, WindowsDiskFull = unchecked((int)0x80070070);
        return failure is IOException { HResult: NoSpace or QuotaExceeded or WindowsDiskFull };
    }

    /// <summary>What a crash has left half written. Younger ones may belong to a program that is writing them right now.</summary>
    static void RemoveLeftovers(string full)
    {
        DateTime old = File.GetLastWriteTimeUtc(full).AddHours(-1);
        foreach (string left in Directory.GetFiles(Path.GetDirectoryName(full)!, $"{Path.GetFileName(full)}.*.new"))
        {
            if (File.GetLastWriteTimeUtc(left) < old)
                File.Delete(left);
        }
    }

    public static void WriteBytes(string path, ReadOnlySpan<byte> bytes)
    {
        byte[] copy = bytes.ToArray();
        Write(path, stream => stream.Write(copy));
    }

    public static void WriteText(string path, string text) => WriteBytes(path, System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>
    /// Takes a damaged file out of the way of the next write, since somebody may still rescue it. It gets ".unreadable" behind its
    /// name, and a number where there is one of that name already.
    /// </summary>
    public static void SetAside(string path)
    {
        string aside = $"{path}.unreadable";
        for (int number = 2; File.Exists(aside); number++)
            aside = $"{path}.unreadable{number}";
        File.Move(path, aside);
    }
}
