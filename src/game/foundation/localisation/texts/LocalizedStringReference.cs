using DezoCore.Resources;
using DezoUtils;

namespace DezoLocalization;

/// <summary>
/// A table of texts, with a file for each language that is read when somebody first asks for it. A text that the player's
/// first language lacks comes from the next one; if all do, the fallback comes back, which is the key unless another is given.
/// </summary>
public sealed partial class LocalizedStringReference : LocalizedResourceReference<TextAsset>
{
    /// <summary>What stands before keys that other projects share. The tables have them without it.</summary>
    public const string ExternTag = "[extern].";

    readonly Dictionary<string, LocalizedStringDictionary> m_LanguageDictionary = [];

    public static bool IsKeyExtern(string key) => key.StartsWith(ExternTag, StringComparison.OrdinalIgnoreCase);

    public bool HasString(string key) => HasString(key, Locale.Current);
    public bool HasString(string key, Language language) => Find(key, [language]) is not null;
    public bool HasString(string key, Locale locale) => Find(key, locale.PreferredLanguages) is not null;

    /// <summary>The text of one language under that key; the empty value when the language lacks it.</summary>
    public LocalizedString GetLocalizedString(string key, Language language)
    {
        if (IsKeyExtern(key))
        {
            if (key.Length > ExternTag.Length)
                key = key[ExternTag.Length..];
            else
                Log.Warning($"[{nameof(LocalizedStringReference)}] Improperly formatted key ({key})");
        }
        if (!m_LanguageDictionary.TryGetValue(language.Identifier, out LocalizedStringDictionary? texts))
            m_LanguageDictionary[language.Identifier] = texts = LoadLocalizedStringDictionary(language);
        return texts.GetValueOrDefault(key);
    }

    /// <summary>Reads all texts of a language. There are none when it has no file, or one that can't be read.</summary>
    public LocalizedStringDictionary LoadLocalizedStringDictionary(Language language)
    {
        try
        {
            return ResourceReferenceLoader.Load<TextAsset>(GetResourceReference(language)).asset is TextAsset file
                ? new(JsonConvert.DeserializeObject<LocalizedStringDictionary.Json>(file.Text)!.localizedStrings!)
                : [];
        }
        catch (Exception)
        {
            return [];
        }
    }

    /// <summary>Has every language read anew.</summary>
    public void Clear() => m_LanguageDictionary.Clear();

    string? Find(string key, ReadOnlySpan<Language> languages)
    {
        foreach (Language language in languages)
        {
            if (GetLocalizedString(key, language).GetString() is { } text)
                return text;
        }
        return null;
    }

    /// <summary>Finds the form of a text that goes with a number, in the first language that has it. Each language has its own rule; one without a rule is passed over.</summary>
    string? FindPlural(string key, int count, ReadOnlySpan<Language> languages)
    {
        foreach (Language language in languages)
        {
            if (GetLocalizedString(key, language).GetPluralString(count, LocalizedString.GetPluralizationRule(language)) is { } text)
                return text;
        }
        return null;
    }
}
