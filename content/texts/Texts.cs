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
        LocalizedStringReference table = Author.Data<LocalizedStringReference>();
        if (bench.PathsIn($"{folder}/").FirstOrDefault(path => !table.Identifiers.Contains(Path.GetFileNameWithoutExtension(path))) is { } unknown)
            throw new ContentException(unknown, 0, $"the game doesn't speak this language, only {string.Join(", ", table.Identifiers)}.");
        LocalizedStringDictionary english = Read(folder + English);
        List<ContentException> problems = [];
        for (int i = 0; i < table.Guids.Length; i++)
        {
            string path = $"{folder}/{table.Identifiers[i]}.json";
            table.Guids[i] = bench.GuidOf(path);
            problems.AddRange(Check(path, english, new Language(table.Identifiers[i]!)));
        }
        return problems switch
        {
            [] => table,
            [{ } only] => throw only,
            _ => throw new AggregateException(problems),
        };
    }

    static string Source(string path) => Author.Asset<TextAsset>(path).Text;

    static LocalizedStringDictionary Read(string path)
    {
        try
        {
            LocalizedString.Json[] texts = JsonConvert.DeserializeObject<LocalizedStringDictionary.Json>(Source(path))?.localizedStrings ?? [];
            return texts.GroupBy(static text => text.key).FirstOrDefault(static same => same.Count() > 1) is { } twice
                ? throw new ContentException(path, Mistake.LineOf(twice.Key ?? "", Source(path)), $"'{twice.Key}' is there twice.")
                : new(texts);
        }
        catch (JsonException exception)
        {
            throw new ContentException(path, (int)(exception.LineNumber + 1 ?? 0), exception.Message, exception);
        }
    }

    /// <summary>All that is wrong in a language: whoever adds a text has several files to change.</summary>
    static IEnumerable<ContentException> Check(string path, LocalizedStringDictionary english, Language language)
    {
        LocalizedStringDictionary texts = Read(path);
        foreach (string unknown in texts.Keys.Except(english.Keys))
            yield return Wrong(unknown, "isn't in the English file.");
        string before = "";
        foreach ((string key, LocalizedString original) in english)
        {
            // A text with several forms in English depends on a number, and each language has its own count of forms.
            int forms = original.Values?.Length > 1 ? LocalizedString.GetPluralCount(language) : 1;
            string?[] values = texts.GetValueOrDefault(key).Values ?? [];
            if (!texts.ContainsKey(key))
                yield return new(path, Mistake.LineOf(before, Source(path)), $"'{key}' is missing{(before == "" ? "" : $" after '{before}'")}; the English file has it.");
            else if (values.Length != forms || values.Any(string.IsNullOrEmpty))
                yield return Wrong(key, $"needs {forms} text{(forms == 1 ? "" : "s")}.");
            else if (!PlaceholdersOf(values).SetEquals(PlaceholdersOf(original.Values)))
                yield return Wrong(key, "has other placeholders than in English.");
            before = key;
        }

        ContentException Wrong(string key, string what) => new(path, Mistake.LineOf(key, Source(path)), $"'{key}' {what}");
    }

    static HashSet<string> PlaceholdersOf(string?[]? texts) => [.. Placeholder().Matches(string.Concat(texts ?? [])).Select(static match => match.Value)];
}
