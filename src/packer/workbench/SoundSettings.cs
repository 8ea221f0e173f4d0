using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Packer;

/// <summary>
/// Reads sound files, and adds what they can't say themselves. That stands in "sounds.json" beside them, by the name of the file without
/// its extension:
/// <code>{ "wheel-tick": { "volume": 0.6 } }</code>
/// The settings of "wheel-tick" serve all its takes, "wheel-tick-1" and so on. Whoever plays one of these plays any of them, unless
/// the settings say that they are different sounds: <code>{ "frog": { "areTakes": false } }</code>
/// </summary>
sealed partial class SoundSettings(string folder)
{
    const string FileName = "sounds.json";

    static readonly Entry s_Usual = new();

    readonly ConcurrentDictionary<string, Folder> m_Folders = new();

    /// <summary>The settings of a sound. Its loop is given in samples; without one, all of the sound repeats.</summary>
    internal sealed record Entry(float Volume = 1, int LoopStart = 0, int LoopEnd = 0, bool AreTakes = true);

    /// <param name="Sounds">The paths of all sounds, by the name that takes share.</param>
    sealed record Folder(Dictionary<string, Entry> Entries, ILookup<string, string> Sounds);

    [JsonSerializable(typeof(Dictionary<string, Entry>))]
    [JsonSourceGenerationOptions(PropertyNamingPolicy = JsonKnownNamingPolicy.CamelCase, UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow, AllowDuplicateProperties = false)]
    sealed partial class Json : JsonSerializerContext;

    public static bool IsSound(string path) => Path.GetExtension(path) is ".ogg" or ".wav";

    public byte[] Read(string path)
    {
        byte[] file = File.ReadAllBytes(Path.Combine(folder, path));
        (Dictionary<string, Entry> entries, ILookup<string, string> sounds) = m_Folders.GetOrAdd(Path.GetDirectoryName(path)!, ReadFolder);
        string name = Path.GetFileNameWithoutExtension(path), shared = NumberedName.WithoutNumber(name);
        Entry entry = entries.GetValueOrDefault(name) ?? entries.GetValueOrDefault(shared) ?? s_Usual;
        string[] otherTakes = [.. sounds[shared].Where(other => entry.AreTakes && other != path).Select(AssetGuid.Of)];
        return entry == s_Usual && otherTakes.Length == 0 ? file : StoredSound.Write(file, entry.Volume, entry.LoopStart, entry.LoopEnd, otherTakes);
    }

    Folder ReadFolder(string inside)
    {
        inside = inside.Replace('\\', '/');
        string[] sounds = [.. Directory.EnumerateFiles(Path.Combine(folder, inside)).Where(IsSound).Select(Path.GetFileName).Order(StringComparer.Ordinal)!];
        return new(ReadEntries(inside, sounds), sounds.ToLookup(static sound => NumberedName.WithoutNumber(Path.GetFileNameWithoutExtension(sound)), sound => $"{inside}/{sound}"));
    }

    Dictionary<string, Entry> ReadEntries(string inside, string[] sounds)
    {
        string path = $"{inside}/{FileName}", file = Path.Combine(folder, path);
        if (!File.Exists(file))
            return [];
        try
        {
            Dictionary<string, Entry> entries = JsonSerializer.Deserialize(File.ReadAllBytes(file), Json.Default.DictionaryStringEntry) ?? [];
            string[] names = Array.ConvertAll(sounds, static sound => Path.GetFileNameWithoutExtension(sound));
            if (entries.Keys.FirstOrDefault(name => !names.Contains(name) && !names.Select(NumberedName.WithoutNumber).Contains(name)) is { } unknown)
                throw new ContentException(path, Mistake.LineOf(unknown, File.ReadAllText(file)),
                    $"there is no sound '{unknown}'{NearestName.Suggest(unknown, names.Select(NumberedName.WithoutNumber))}");
            return entries;
        }
        catch (JsonException exception)
        {
            throw new ContentException(path, (int)(exception.LineNumber + 1 ?? 0), exception.Message, exception);
        }
    }
}
