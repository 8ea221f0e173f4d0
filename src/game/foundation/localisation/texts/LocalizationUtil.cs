namespace DezoLocalization;

/// <summary>
/// The texts of the whole game by their keys. The first table that has the key in one of the player's languages answers; if
/// none does, the caller's own text comes back.
/// </summary>
public static class LocalizationUtil
{
    static readonly PerSession<List<LocalizedStringReference?>> s_LocalizedStringReferenceList = new(static () => []);

    /// <summary>Adds a table of texts. Earlier ones are asked first.</summary>
    public static void AddLocalizedStringReference(LocalizedStringReference? table) => s_LocalizedStringReferenceList.Value.Add(table);

    public static string GetString(string key, string value) => GetString(key, value, Locale.Current);
    public static string GetString(string key, string value, Language language) => FindTable(key)?.GetString(key, value, language) ?? FallBack(key, value);
    public static string GetString(string key, string value, Locale locale) => FindTable(key)?.GetString(key, value, locale) ?? FallBack(key, value);

    public static string GetStringFormat(string key, string value, object?[] args) => LocalizedString.Format(GetString(key, value), args);
    public static string GetStringFormat(string key, string value, Language language, object?[] args) => LocalizedString.Format(GetString(key, value, language), args);
    public static string GetStringFormat(string key, string value, Locale locale, object?[] args) => LocalizedString.Format(GetString(key, value, locale), args);

    // Without arguments a text of a table is formatted all the same: its braces are doubled.
    public static string GetPluralString(string key, string value, int count) => GetPluralString(key, value, count, Locale.Current);
    public static string GetPluralString(string key, string value, int count, Language language) => FindTable(key)?.GetPluralStringFormat(key, value, count, language, []) ?? FallBack(key, value);
    public static string GetPluralString(string key, string value, int count, Locale locale) => FindTable(key)?.GetPluralStringFormat(key, value, count, locale, []) ?? FallBack(key, value);

    public static string GetPluralStringFormat(string key, string value, int count, object?[] args) => GetPluralStringFormat(key, value, count, Locale.Current, args);
    public static string GetPluralStringFormat(string key, string value, int count, Language language, object?[] args) =>
        FindTable(key)?.GetPluralStringFormat(key, value, count, language, args) ?? LocalizedString.Format(FallBack(key, value), args);
    public static string GetPluralStringFormat(string key, string value, int count, Locale locale, object?[] args) =>
        FindTable(key)?.GetPluralStringFormat(key, value, count, locale, args) ?? LocalizedString.Format(FallBack(key, value), args);

    static LocalizedStringReference? FindTable(string key)
    {
        foreach (LocalizedStringReference? table in s_LocalizedStringReferenceList.Value)
        {
            if (table.Exists() && table.HasString(key, Locale.Current))
                return table;
        }
        return null;
    }

    static string FallBack(string key, string value)
    {
        if (LocalizedString.LocalizeToKeys)
            return key;
        Log.Warning($"[{nameof(LocalizationUtil)}] Could not get string for key: {key}");
        return value;
    }
}
