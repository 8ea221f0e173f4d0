using System.Globalization;
using DezoUtils;

namespace DezoBiz;

/// <summary>
/// The events of this device: a line of JSON for each, in a file beside what else the game remembers. Once the file is full, the
/// older half goes. Nothing in it is ever sent. An event can come from any thread, since a crash can.
/// </summary>
sealed class EventFile(string folder)
{
    public const string Name = "statistics.jsonl";
    public const int Limit = 1 << 20;

    readonly Lock m_Lock = new();
    readonly string m_Path = Path.Combine(folder, Name);
    readonly Dictionary<string, double> m_Begun = [];

    public string? Token { get; set; }
    public string? DistinctId { get; set; }
    public IReadOnlyDictionary<string, object?> SuperProperties { get; set; } = new Dictionary<string, object?>();

    /// <summary>Has the next event of that name say how many seconds have passed until then.</summary>
    public void Time(string name)
    {
        lock (m_Lock)
            m_Begun[name] = Clock.Real;
    }

    /// <exception cref="IOException">The event couldn't be written.</exception>
    public void Add(string name, IEnumerable<KeyValuePair<string, object?>> properties)
    {
        if (string.IsNullOrEmpty(Token))
        {
            Log.Warning($"The event '{name}' isn't kept: the build's settings have no token for it.");
            return;
        }
        OrderedDictionary<string, object?> all = new() { ["distinct_id"] = DistinctId };
        foreach ((string key, object? value) in SuperProperties.Concat(properties))
            all[key] = value;
        OrderedDictionary<string, object?> line = new() { ["time"] = Clock.UtcNow.ToString("yyyy-MM-dd'T'HH:mm:ss'Z'", CultureInfo.InvariantCulture), ["event"] = name };
        lock (m_Lock)
        {
            if (m_Begun.Remove(name, out double begun))
                line["seconds"] = Math.Round(Clock.Real - begun, 1);
            line["properties"] = all;
            MakeRoom();
            File.AppendAllText(m_Path, JsonConvert.SerializeObject(line) + "\n");
        }
    }

    /// <summary>Writes the file to the disk for good: what has been added outlasts even the machine's sudden end.</summary>
    public void Flush()
    {
        lock (m_Lock)
        {
            if (!File.Exists(m_Path))
                return;
            using FileStream stream = new(m_Path, FileMode.Open, FileAccess.Write);
            stream.Flush(flushToDisk: true);
        }
    }

    void MakeRoom()
    {
        if (!File.Exists(m_Path) || new FileInfo(m_Path).Length < Limit)
            return;
        ReadOnlySpan<byte> younger = File.ReadAllBytes(m_Path).AsSpan()[^(Limit / 2)..];
        SafeFile.WriteBytes(m_Path, younger[(younger.IndexOf((byte)'\n') + 1)..]);
    }
}
