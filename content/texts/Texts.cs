using System.Text.Json;
using System.Text.RegularExpressions;
using DezoLocalization;
using DezoUtils;
using Packer;

namespace Content;

/// <summary>
/// The tables of texts. A folder with one file for each language is a table, and code finds it by the folder's name: that of
/// "content/texts/DezoApp/Strings" is "DezoApp/Strings". English says which texts there are; no language may lack one.
/// </summary>
sealed partial class Texts : IContent
{
    const string Folder = "content/texts/", English = "/en.json";

    [GeneratedRegex(@"\{\d+")]
    private static partial Regex Placeholder();

    public void AddTo(Workbench bench)
    {
        foreach (string path in bench.PathsIn(Folder).Where(static path => path.EndsWith(English, StringComparison.Ordinal)).ToArray())
        {
            string table = path[Folder.Length..^English.Length];
            bench.Data($"{Folder}{AssetPath.NamedFolder}/{table}.asset", () => MakeTable(bench, Folder + table));
        }
    }

    /// <summary>A text as the English file of its table has it, for whoever shows it before any table is there.</summary>
    public static string InEnglish(string table, string key) => In("en", table, key);

    public static string In(string language, string table, string key)
    {
        LocalizedStringDictionary texts = Read($"{Folder}{table}/{language}.json");
        return texts.GetValueOrDefault(key).Values is [{ } text, ..] ? text : throw new BadDataException($"there is no text '{key}' in the table {table}{NearestName.Suggest(key, texts.Keys)}");
    }

    static LocalizedStringReference MakeTable(Workbench bench, string folder)
    {
        LocalizedStringDictionary english = Read(folder + English);
        LocalizedStringReference table = Author.Data<LocalizedStringReference>();
        if (bench.PathsIn($"{folder}/").FirstOrDefault(path => !table.Identifiers.Contains(Path.GetFileNameWithoutExtension(path))) is { } unknown)
            throw new ContentException(unknown, 0, $"the game doesn't speak this language, only {string.Join(", ", table.Identifiers)}.");
        for (int i = 0; i < table.Guids.Length; i++)
        {
            string path = $"{folder}/{table.Identifiers[i]}.json";
            Check(path, Read(path), english, new Language(table.Identifiers[i]!));
            table.Guids[i] = bench.GuidOf(path);
        }
        return table;
    }

    static LocalizedStringDictionary Read(string path)
    {
        try
        {
            return new(JsonConvert.DeserializeObject<LocalizedStringDictionary.Json>(Author.Asset<TextAsset>(path).Text)?.localizedStrings ?? []);
        }
        catch (JsonException exception)
        {
            throw new ContentException(path, (int)(exception.LineNumber + 1 ?? 0), exception.Message, exception);
        }
    }

    static void Check(string path, LocalizedStringDictionary texts, LocalizedStringDictionary english, Language language)
    {
        if (texts.Keys.Except(english.Keys).FirstOrDefault() is { } unknown)
            throw new ContentException(path, 0, $"'{unknown}' isn't in the English file.");
        foreach ((string key, LocalizedString original) in english)
        {
            // A text with several forms in English depends on a number, and each language has its own count of forms.
            int forms = original.Values?.Length > 1 ? LocalizedString.GetPluralCount(language) : 1;
            string?[] values = texts.GetValueOrDefault(key).Values ?? [];
            if (values.Length != forms || values.Any(string.IsNullOrEmpty))
                throw new ContentException(path, 0, $"'{key}' needs {forms} text{(forms == 1 ? "" : "s")}.");
            if (!PlaceholdersOf(values).SetEquals(PlaceholdersOf(original.Values)))
                throw new ContentException(path, 0, $"'{key}' has other placeholders than in English.");
        }
    }

    static HashSet<string> PlaceholdersOf(string?[]? texts) => [.. Placeholder().Matches(string.Concat(texts ?? [])).Select(static match => match.Value)];
}
