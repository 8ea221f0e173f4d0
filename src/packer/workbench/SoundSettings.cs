using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Packer;

/// <summary>
/// What a sound file can't say itself stands in "sounds.json" beside it, by the name of the file without its extension:
/// <code>{ "wheel-tick": { "volume": 0.6 } }</code>
/// The settings of "wheel-tick" serve all its takes, "wheel-tick-1" and so on.
/// </summary>
sealed partial class SoundSettings(string folder)
{
    const string FileName = "sounds.json";

    readonly ConcurrentDictionary<string, Dictionary<string, Entry>> m_Folders = new();

    /// <summary>The loop is given in samples; without one, all of the sound repeats.</summary>
    internal sealed record Entry(float Volume = 1, int LoopStart = 0, int LoopEnd = 0);

    [JsonSerializable(typeof(Dictionary<string, Entry>))]
    [JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase, UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow)]
    sealed partial class Json : JsonSerializerContext;

    public static bool IsSound(string path) => Path.GetExtension(path) is ".ogg" or ".wav";

    public byte[] Read(string path)
    {
        byte[] file = File.ReadAllBytes(Path.Combine(folder, path));
        Dictionary<string, Entry> entries = m_Folders.GetOrAdd(Path.GetDirectoryName(path)!, ReadFolder);
        string name = Path.GetFileNameWithoutExtension(path);
        if (!entries.TryGetValue(name, out Entry? entry) && !entries.TryGetValue(NumberedName.WithoutNumber(name), out entry))
            return file;
        return StoredSound.Write(file, entry.Volume, entry.LoopStart, entry.LoopEnd);
    }

    Dictionary<string, Entry> ReadFolder(string inside)
    {
        string path = $"{inside.Replace('\\', '/')}/{FileName}", file = Path.Combine(folder, path);
        if (!File.Exists(file))
            return [];
        try
        {
            Dictionary<string, Entry> entries = JsonSerializer.Deserialize(File.ReadAllBytes(file), Json.Default.DictionaryStringEntry) ?? [];
            HashSet<string> sounds = [.. Directory.EnumerateFiles(Path.Combine(folder, inside)).Where(IsSound).Select(static sound => Path.GetFileNameWithoutExtension(sound))];
            sounds.UnionWith(sounds.Select(NumberedName.WithoutNumber).ToArray());
            if (entries.Keys.FirstOrDefault(name => !sounds.Contains(name)) is { } unknown)
                throw new ContentException(path, LineOf($"\"{unknown}\"", file), $"there is no sound '{unknown}'.");
            return entries;
        }
        catch (JsonException exception)
        {
            throw new ContentException(path, (int)(exception.LineNumber + 1 ?? 0), exception.Message, exception);
        }
    }

    static int LineOf(string text, string file) => Array.FindIndex(File.ReadAllLines(file), line => line.Contains(text)) + 1;
}
