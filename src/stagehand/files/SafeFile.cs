using System.Collections.Concurrent;
using System.Text;
using System.Text.RegularExpressions;

namespace Stagehand;

/// <summary>
/// Writes whole files so that a crash or a full disk never costs the old contents: the new ones are written beside them,
/// made sure of, and swapped in.
/// </summary>
public static partial class SafeFile
{
    /// <summary>How many times a write tries to replace a file that another program reads, and how many milliseconds lie between two tries. Such programs only read for a moment.</summary>
    const int Tries = 20, Pause = 50;

    /// <summary>
    /// How many seconds old a half-written file has to be before it counts as a leftover, where others write, too. Another game with photos
    /// in the same folder holds its new file a moment after it has made it, and a stalled machine makes that longer.
    /// </summary>
    const int Fresh = 10;

    /// <summary>What tells the half-written files of this run from those of others. The process's number wouldn't do: it comes again, in a container in every run.</summary>
    static readonly string s_Run = Guid.NewGuid().ToString("N")[..8];

    /// <summary>The files that are being written just now, and the names that they are about to take. Two photos can be written at once.</summary>
    static readonly ConcurrentDictionary<string, bool> s_Unfinished = [];

    /// <summary>Guards <see cref="s_Tidy"/>.</summary>
    static readonly Lock s_Lock = new();

    /// <summary>Folders without leftovers. Among thousands of pictures, looking for some takes a while.</summary>
    static readonly PerSession<HashSet<string>> s_Tidy = new(static () => []);

    /// <param name="isPrivate">Whether nobody but the user can read the file, from its first byte on. On Windows, its folder sees to that.</param>
    public static void Write(string path, Action<Stream> write, bool isPrivate = false)
    {
        string full = Path.GetFullPath(path);
        WriteBeside(full, write, isPrivate, beside => Replace(full, beside));
    }

    public static void WriteBytes(string path, ReadOnlySpan<byte> bytes)
    {
        byte[] copy = bytes.ToArray();
        Write(path, stream => stream.Write(copy));
    }

    public static void WriteText(string path, string text) => WriteBytes(path, Encoding.UTF8.GetBytes(text));

    /// <summary>Writes a file that takes no other's place: where there is one of that name already, it gets a number.</summary>
    /// <returns>Where it is now.</returns>
    public static string WriteNew(string path, byte[] bytes)
    {
        string full = Path.GetFullPath(path), free = full;
        WriteBeside(full, stream => stream.Write(bytes), false, beside =>
        {
            for (int number = 2; !TryTake(free, beside); number++)
                free = Path.Combine(Path.GetDirectoryName(full)!, $"{Path.GetFileNameWithoutExtension(full)}-{number}{Path.GetExtension(full)}");
        });
        return free;
    }

    /// <summary>Whether a write has failed because the disk is full, or its owner's part of it.</summary>
    public static bool IsDiskFull(Exception? failure)
    {
        const int NoSpace = 28, QuotaExceeded = 122, WindowsDiskFull = unchecked((int)0x80070070);
        return failure is IOException { HResult: NoSpace or QuotaExceeded or WindowsDiskFull };
    }

    /// <summary>
    /// Takes away what broken-off runs have left half written in the folder; what somebody is writing right now stays. A session does so by
    /// itself when it first writes into a folder.
    /// </summary>
    /// <param name="isOwn">Whether only the game has files there. Then the leftovers of its earlier versions go, too, whose names could be anybody's.</param>
    /// <returns>Whether all leftovers have gone that ever will.</returns>
    public static bool RemoveLeftovers(string folder, bool isOwn = false)
    {
        bool isTidy = true;
        try
        {
            foreach (string file in Directory.GetFiles(folder))
            {
                if (LeftoverName.IsMatch(file) || isOwn && OlderName.IsMatch(file))
                    isTidy &= (isOwn || !IsFresh(file)) && RemoveUnlessHeld(file);
            }
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException) { }
        return isTidy;
    }

    /// <summary>
    /// Takes a damaged file out of the way of the next write, since somebody may still rescue it. It gets ".unreadable" behind its
    /// name, and a number where there is one of that name already.
    /// </summary>
    public static void SetAside(string path)
    {
        string aside = $"{path}.unreadable";
        for (int number = 2; Path.Exists(aside); number++)
            aside = $"{path}.unreadable{number}";
        if (Directory.Exists(path))
            Directory.Move(path, aside);
        else
            File.Move(path, aside);
    }

    /// <summary>The end of the name of every half-written file: the run, and the write within it.</summary>
    [GeneratedRegex(@"\.[0-9a-f]{8}-\d+\.stagehand$")]
    private static partial Regex LeftoverName { get; }

    /// <summary>The end of the names of half-written files in earlier versions of the game: the process that wrote.</summary>
    [GeneratedRegex(@"\.\d+(-\d+)?\.new$")]
    private static partial Regex OlderName { get; }

    /// <summary>Where the next write puts the new contents, for those who want to stand in its way.</summary>
    internal static string NextBeside(string path) => Beside(Path.GetFullPath(path), 1);

    static string Beside(string full, int write) => $"{full}.{s_Run}-{write}.stagehand";

    static void WriteBeside(string full, Action<Stream> write, bool isPrivate, Action<string> putInPlace)
    {
        string folder = Path.GetDirectoryName(full)!;
        Directory.CreateDirectory(folder);
        // Leftovers go before anything new comes: they may be what has filled the disk.
        TidyOnce(folder);
        string beside = Begin(full);
        try
        {
            // The new file stays open until it is in its place: so everybody sees that it is no leftover.
            FileStreamOptions how = new() { Mode = FileMode.Create, Access = FileAccess.ReadWrite, Share = FileShare.Read | FileShare.Delete };
            if (isPrivate && !OperatingSystem.IsWindows())
                how.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
            using FileStream stream = new(beside, how);
            try
            {
                write(stream);
                stream.Flush(flushToDisk: true);
                putInPlace(beside);
            }
            catch
            {
                File.Delete(beside);
                throw;
            }
        }
        finally
        {
            s_Unfinished.TryRemove(beside, out _);
        }
    }

    static void TidyOnce(string folder)
    {
        lock (s_Lock)
        {
            if (!s_Tidy.Value.Contains(folder) && RemoveLeftovers(folder))
                s_Tidy.Value.Add(folder);
        }
    }

    static string Begin(string full)
    {
        for (int write = 1; ; write++)
        {
            string beside = Beside(full, write);
            if (s_Unfinished.TryAdd(beside, true))
                return beside;
        }
    }

    static void Replace(string full, string beside)
    {
        for (int tries = 1; ; tries++)
        {
            try
            {
                File.Move(beside, full, overwrite: true);
                return;
            }
            catch (Exception exception) when (OperatingSystem.IsWindows() && tries < Tries && exception is IOException or UnauthorizedAccessException)
            {
                // On Windows a file can't be replaced while another program reads it, as a virus scanner does.
#pragma warning disable RS0030 // A file can be written anywhere, and there is no frame to wait for.
                Thread.Sleep(Pause);
#pragma warning restore RS0030
            }
        }
    }

    static bool TryTake(string free, string beside)
    {
        // Whether a name is free is asked before the file gets it: of two that do so at once, one would be lost.
        if (!s_Unfinished.TryAdd(free, true))
            return false;
        try
        {
            if (Path.Exists(free))
                return false;
            File.Move(beside, free, overwrite: false);
            return true;
        }
        catch (IOException) when (Path.Exists(free))
        {
            return false;
        }
        finally
        {
            s_Unfinished.TryRemove(free, out _);
        }
    }

#pragma warning disable RS0030 // The disk's time is that of the world, also in a game whose own goes faster.
    static bool IsFresh(string file) =>
        // One that has come to its place in the meantime is gone, and whoever writes next may take its name.
        new FileInfo(file) is not { Exists: true, LastWriteTimeUtc: var written } || (DateTime.UtcNow - written).TotalSeconds is >= 0 and < Fresh;
#pragma warning restore RS0030

    /// <returns>Whether it is gone, or will never go.</returns>
    static bool RemoveUnlessHeld(string left)
    {
        try
        {
            new FileStream(left, FileMode.Open, FileAccess.ReadWrite, FileShare.None, 1, FileOptions.DeleteOnClose).Dispose();
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            return exception is UnauthorizedAccessException;
        }
    }
}
