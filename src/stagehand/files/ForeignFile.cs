using System.Runtime.InteropServices;
using Microsoft.Win32.SafeHandles;

namespace Stagehand;

/// <summary>Reads files that lie where others write, too. Whatever they have put there, it neither holds up the game nor fills the memory.</summary>
public static class ForeignFile
{
    /// <param name="limit">The most bytes that the file may have.</param>
    /// <exception cref="BadDataException">It is longer, or no file but a folder, a pipe, a device or a link to nothing.</exception>
    /// <exception cref="IOException">It can't be read, or not now.</exception>
    public static byte[] Read(string path, int limit)
    {
        if (Directory.Exists(path))
            throw new BadDataException($"'{path}' is a folder");
        using FileStream stream = Open(path);
        if (!stream.CanSeek)
            throw new BadDataException($"'{path}' is no file");
        // Asked only once: somebody may be adding to the file.
        long length = stream.Length;
        if (length > limit)
            throw new BadDataException($"'{path}' is longer than {limit} bytes");
        byte[] bytes = new byte[length];
        int count = stream.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
        return bytes[..count];
    }

    static FileStream Open(string path)
    {
        if (OperatingSystem.IsWindows())
            return new(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete);
        // .NET would wait until somebody writes into a pipe, and nobody may.
        const int LinuxNonBlocking = 0x800, LinuxCloseOnExec = 0x80000, MacNonBlocking = 0x4, MacCloseOnExec = 0x1000000;
        SafeFileHandle file = Open(path, OperatingSystem.IsMacOS() ? MacNonBlocking | MacCloseOnExec : LinuxNonBlocking | LinuxCloseOnExec);
        if (!file.IsInvalid)
            return new(file, FileAccess.Read);
        const int NotThere = 2, NoSuchDevice = 6;
        string why = $"'{path}' can't be opened: {Marshal.GetLastPInvokeErrorMessage()}";
        throw Marshal.GetLastPInvokeError() is NotThere or NoSuchDevice ? new BadDataException(why) : new IOException(why);
    }

    [DllImport("libc", EntryPoint = "open", SetLastError = true)]
    static extern SafeFileHandle Open([MarshalAs(UnmanagedType.LPUTF8Str)] string path, int flags);
}
