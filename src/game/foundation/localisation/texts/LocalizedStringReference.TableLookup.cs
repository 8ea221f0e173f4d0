/*
 * Narrows each public call down to one of two private lookups, which take a key, a fallback and
 * the languages to try in order. A call without a fallback passes the key in its place, one
 * without a locale uses the current one, and a single language becomes a list of one. The Format
 * variants look the text up first and fill in its placeholders afterwards, so a fallback or a key
 * that comes back is formatted as well.
 */
namespace DezoLocalization;

// Every way to ask a table: with or without a fallback, for the current locale, another one, or a single language.
partial class LocalizedStringReference
{
    public string GetString(string key) => GetString(key, key);
    public string GetString(string key, Language language) => GetString(key, key, language);
    public string GetString(string key, Locale locale) => GetString(key, key, locale);
    public string GetString(string key, string value) => GetString(key, value, Locale.Current);
    /// <summary>
    /// With only this language in the list, a text that it lacks leads straight to the fallback,
    /// even if the player's other languages have it.
    /// </summary>
    public string GetString(string key, string value, Language language) => GetString(key, value, [language]);
    public string GetString(string key, string value, Locale locale) => GetString(key, value, locale.PreferredLanguages);

    /// <summary>
    /// Formatting also turns doubled braces into single ones, which the plain GetString leaves as
    /// they are in the table.
    /// </summary>
    public string GetStringFormat(string key, object?[] args) => LocalizedString.Format(GetString(key), args);
    public string GetStringFormat(string key, Language language, object?[] args) => LocalizedString.Format(GetString(key, language), args);
    public string GetStringFormat(string key, Locale locale, object?[] args) => LocalizedString.Format(GetString(key, locale), args);
    public string GetStringFormat(string key, string value, object?[] args) => LocalizedString.Format(GetString(key, value), args);
    public string GetStringFormat(string key, string value, Language language, object?[] args) => LocalizedString.Format(GetString(key, value, language), args);
    public string GetStringFormat(string key, string value, Locale locale, object?[] args) => LocalizedString.Format(GetString(key, value, locale), args);

    public string GetPluralString(string key, int count) => GetPluralString(key, key, count);
    public string GetPluralString(string key, int count, Language language) => GetPluralString(key, key, count, language);
    public string GetPluralString(string key, int count, Locale locale) => GetPluralString(key, key, count, locale);
    public string GetPluralString(string key, string value, int count) => GetPluralString(key, value, count, Locale.Current);
    public string GetPluralString(string key, string value, int count, Language language) => GetPluralString(key, value, count, [language]);
    public string GetPluralString(string key, string value, int count, Locale locale) => GetPluralString(key, value, count, locale.PreferredLanguages);

    /// <summary>
    /// The count only chooses the form. A text that shows the number needs it in the arguments too:
    /// for "{0} coins" and a count of 5, the caller passes 5 twice.
    /// </summary>
    public string GetPluralStringFormat(string key, int count, object?[] args) => LocalizedString.Format(GetPluralString(key, count), args);
    public string GetPluralStringFormat(string key, int count, Language language, object?[] args) => LocalizedString.Format(GetPluralString(key, count, language), args);
    public string GetPluralStringFormat(string key, int count, Locale locale, object?[] args) => LocalizedString.Format(GetPluralString(key, count, locale), args);
    public string GetPluralStringFormat(string key, string value, int count, object?[] args) => LocalizedString.Format(GetPluralString(key, value, count), args);
    public string GetPluralStringFormat(string key, string value, int count, Language language, object?[] args) => LocalizedString.Format(GetPluralString(key, value, count, language), args);
    public string GetPluralStringFormat(string key, string value, int count, Locale locale, object?[] args) => LocalizedString.Format(GetPluralString(key, value, count, locale), args);

    string GetString(string key, string value, ReadOnlySpan<Language> languages)
    {
        // Comes before the search, so in this mode no language file is read and no missing text is
        // logged.
        if (LocalizedString.LocalizeToKeys)
            return key;
        // An empty text counts as missing, since Find gets null for it and tries the next
        // language. A locale without languages ends at the fallback.
        if (Find(key, languages) is { } text)
            return text;
        Log.Warning($"Could not get string for key: {key}");
        return value;
    }

    /// <summary>
    /// The number goes through the rule of whichever language is being tried. With French before
    /// English, a count of 0 asks for the first French form, but for the second English one if
    /// French has no text.
    /// </summary>
    string GetPluralString(string key, string value, int count, ReadOnlySpan<Language> languages)
    {
        if (LocalizedString.LocalizeToKeys)
            return key;
        // A missing form isn't replaced by another of the same language. If English has one value
        // and the count is 5, index 1 is out of range and the next language is asked.
        if (FindPlural(key, count, languages) is { } text)
            return text;
        // Reached as well when the key exists but no language tried has both a rule and a text for
        // this count.
        Log.Warning($"Could not get plural string for key: {key}");
        return value;
    }
}
