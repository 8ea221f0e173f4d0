namespace DezoCrew.Storage.ReserveFiles;

/// <summary>
/// Files that take their room on the disk before there is anything to write, and keep it. Each lies beside the path that it is
/// asked for by, with ".reserve" behind it: a header, the contents, and zeros up to the end.
/// </summary>
public static class ReserveFile
{
    /// <summary>What a reserve file begins with, all in little-endian order.</summary>
    public readonly record struct ReserveFileHeader(uint Label, uint Version, long ContentsSize)
    {
        public const uint DezoLabel = 0x6D31;
        public const int SizeOf = 16;
        internal const uint CurrentVersion = 1;

        public ReserveFileHeader(long fileSize) : this(DezoLabel, CurrentVersion, fileSize) { }
    }

    static long AvailableBytes => Session.Current.Settings.Device.AvailableDisk;

    public static string GetReservePath(string inputPath) => inputPath + ".reserve";

    public static bool Exists(string path) => File.Exists(GetReservePath(path));

    /// <summary>Makes sure that there is room for so many bytes. False when the disk has too little; then it is as full as before.</summary>
    public static bool Reserve(string path, long byteCount) => Exists(path) ? Enlarge(path, byteCount) : CreateReserve(path, byteCount);

    public static bool CreateReserve(string path, long byteCount)
    {
        string reserve = GetReservePath(path);
        if (File.Exists(reserve))
            return false;
        Log.Info($"[ReserveFile] Creating reserve file '{reserve}' [{byteCount}]");
        return Try(() =>
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(reserve))!);
            if (AvailableBytes < byteCount + ReserveFileHeader.SizeOf)
                return false;
            using FileStream stream = Open(reserve, FileMode.CreateNew);
            try
            {
                stream.Write(WithHeader([]));
                Grow(stream, byteCount);
                return true;
            }
            catch
            {
                File.Delete(reserve);
                throw;
            }
        });
    }

    public static bool Enlarge(string path, long newByteCount)
    {
        string reserve = GetReservePath(path);
        if (!File.Exists(reserve))
            return false;
        return Try(() =>
        {
            using FileStream stream = Open(reserve, FileMode.Open);
            long growth = newByteCount + ReserveFileHeader.SizeOf - stream.Length;
            if (growth <= 0)
                return true;
            Log.Warning($"[ReserveFile] Enlarging reserve file '{reserve}' [+{growth} to {newByteCount}]", isUsual: true);
            if (AvailableBytes < growth)
                return false;
            Grow(stream, growth);
            return true;
        });
    }

    /// <summary>
    /// Writes over the old contents, so nothing has to be free on the disk but what the file grows by. It grows before anything
    /// is written: without room for that, the old contents stay. A file that isn't there raises an error.
    /// </summary>
    public static bool WriteAllBytes(string path, byte[] bytes)
    {
        string reserve = GetReservePath(path);
        long oldLength = new FileInfo(reserve).Length, growth = bytes.Length + ReserveFileHeader.SizeOf - oldLength;
        return Try(() =>
        {
            if (growth > 0 && AvailableBytes < growth)
                return false;
            using FileStream stream = Open(reserve, FileMode.Open);
            if (growth > 0)
                Grow(stream, growth);
            stream.Position = 0;
            stream.Write(WithHeader(bytes));
            WriteZeros(stream, -growth);
            stream.Flush(flushToDisk: true);
            if (growth > 0)
                Log.Warning($"[ReserveFile] Written file filled/enlarged reserve file '{reserve}' [+{growth} to {stream.Length}]", isUsual: true);
            return true;
        });
    }

    /// <summary>Reads the contents. A file that ends too early gives what there is; one that is no reserve file raises an error.</summary>
    public static byte[] ReadAllBytes(string path)
    {
        using FileStream stream = new(GetReservePath(path), FileMode.Open, FileAccess.Read);
        using BinaryReader reader = new(stream);
        ReserveFileHeader header = ReadFileHeader(reader);
        if (header.Label != ReserveFileHeader.DezoLabel)
            throw new InvalidDataException($"Not a reserve file: '{path}'");
        if (header.Version != ReserveFileHeader.CurrentVersion)
        {
            string field = nameof(header.Version);
            throw new ArgumentOutOfRangeException(field, header.Version, $"Unsupported reserve file version {header.Version} in '{path}'");
        }
        return reader.ReadBytes((int)Math.Min(header.ContentsSize, stream.Length - stream.Position));
    }

    public static void Delete(string path) => File.Delete(GetReservePath(path));

    public static ReserveFileHeader ReadFileHeader(BinaryReader reader) => new(reader.ReadUInt32(), reader.ReadUInt32(), reader.ReadInt64());

    public static void WriteFileHeader(ReserveFileHeader header, BinaryWriter writer)
    {
        writer.Write(header.Label);
        writer.Write(header.Version);
        writer.Write(header.ContentsSize);
    }

    /// <summary>Opens a reserve file without a buffer, which would try to write again on its way out what the disk has just refused.</summary>
    static FileStream Open(string reserve, FileMode mode) => new(reserve, mode, FileAccess.ReadWrite, FileShare.Delete, bufferSize: 0);

    static byte[] WithHeader(byte[] bytes)
    {
        byte[] whole = new byte[ReserveFileHeader.SizeOf + bytes.Length];
        using BinaryWriter writer = new(new MemoryStream(whole));
        WriteFileHeader(new(bytes.Length), writer);
        writer.Write(bytes);
        return whole;
    }

    /// <summary>Makes a file longer by so many bytes or, on a disk that is full after all, not at all.</summary>
    static void Grow(FileStream stream, long count)
    {
        long before = stream.Length;
        stream.Position = before;
        try
        {
            WriteZeros(stream, count);
            stream.Flush(flushToDisk: true);
        }
        catch
        {
            stream.SetLength(before);
            throw;
        }
    }

    /// <summary>Writes so many zeros, and really writes them: a file that is only said to be long has no room of its own.</summary>
    static void WriteZeros(FileStream stream, long count)
    {
        byte[] zeros = new byte[4096];
        for (; count > 0; count -= zeros.Length)
            stream.Write(zeros, 0, (int)Math.Min(count, zeros.Length));
    }

    static bool Try(Func<bool> work)
    {
        try
        {
            return work();
        }
        catch (Exception exception)
        {
            Log.Exception(exception);
            return false;
        }
    }
}
