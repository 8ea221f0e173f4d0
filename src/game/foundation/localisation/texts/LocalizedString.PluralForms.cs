/*
 * Turns a number into the index of the text form that a language uses for it, and tells how many
 * forms the language has. Both answers come by default from the beginning of the language's
 * identifier and are then kept under the full identifier. A table's plural lookup gets the rule
 * here and passes it to GetPluralString, which takes the value at the index that the rule returns.
 */
namespace DezoLocalization;

// Which form of a text goes with a number, by language.
partial record struct LocalizedString
{
    static readonly PerSession<Dictionary<string, PluralizationRule>> s_PluralizationRules = new(static () => []);
    static readonly PerSession<Dictionary<string, int>> s_PluralCounts = new(static () => []);
    /// <summary>
    /// Entries are compared with the beginning of an identifier, so "zh" also covers "zh-Hant".
    /// Portuguese is listed by region because zero differs: it gives index 1 for "pt-PT" and 0 for
    /// "pt-BR".
    /// </summary>
    static readonly string[] s_OneForm = ["zh", "ja", "ko", "th", "tr"];
    static readonly string[] s_OneAndOthers = ["en", "da", "de", "nl", "no", "se", "fi", "it", "es", "pt-PT"];
    static readonly string[] s_UpToOneAndOthers = ["fr", "pt-BR"];

    /// <summary>Finds the index of the form that goes with a number; -1 where there is none.</summary>
    public delegate int PluralizationRule(float count);

    public static PluralizationRule GetPluralizationRule(Language language)
    {
        // The rule for an unlisted language is kept as well, so its warning isn't repeated at each
        // lookup.
        if (!s_PluralizationRules.Value.TryGetValue(language.Identifier, out PluralizationRule? rule))
            s_PluralizationRules.Value[language.Identifier] = rule = GetDefaultPluralizationRule(language);
        return rule;
    }

    public static void SetPluralizationRule(Language language, PluralizationRule rule) => throw new InvalidOperationException("Not implemented");

    public static PluralizationRule GetDefaultPluralizationRule(Language language)
    {
        if (IsOneOf(language, s_OneForm))
            return static _ => 0;
        if (IsOneOf(language, s_OneAndOthers))
            return static count => CountEquals(count, 1) ? 0 : 1;
        if (IsOneOf(language, s_UpToOneAndOthers))
            return static count => CountEquals(count, 0, 1) ? 0 : 1;
        if (IsOneOf(language, "ru"))
            return RussianForm;
        Log.Warning($"Could not get pluralization rule for language: {language.Identifier}");
        // No form has the index -1, so the text comes back as null and a table goes on to the next
        // language.
        return static _ => -1;
    }

    /// <summary>How many forms of a text an author has to write in a language.</summary>
    public static int GetPluralCount(Language language)
    {
        if (!s_PluralCounts.Value.TryGetValue(language.Identifier, out int count))
            s_PluralCounts.Value[language.Identifier] = count = GetDefaultPluralCount(language);
        return count;
    }

    /// <summary>
    /// Replaces the count whether or not it was read before. The rule stays as it is and goes on
    /// returning the same indices.
    /// </summary>
    public static void SetPluralCount(Language language, int value) => s_PluralCounts.Value[language.Identifier] = value;

    /// <summary>
    /// For listed languages this is the highest index of the default rule plus one, so a change to
    /// one needs the other changed too.
    /// </summary>
    public static int GetDefaultPluralCount(Language language) =>
        IsOneOf(language, s_OneAndOthers) || IsOneOf(language, s_UpToOneAndOthers) ? 2 : IsOneOf(language, "ru") ? 3 : 1;

    public static bool CountEquals(float count, params ReadOnlySpan<float> values)
    {
        foreach (float value in values)
        {
            // The tolerance lets a count that carries a rounding error, such as 1.0001, still
            // match 1.
            if (MathF.Abs(count - value) < 0.001f)
                return true;
        }
        return false;
    }

    /// <summary>Whether one of the values is the last digit of the count.</summary>
    public static bool CountEndsWith(float count, params ReadOnlySpan<int> values) => values.Contains((int)(MathF.Round(MathF.Abs(count)) % 10));

    /// <summary>
    /// 1 and 21 give 0, 2 and 24 give 1, 5 and 10 give 2. 11 ends in 1 but is excepted, fails the
    /// second test too and gives 2, as do 12, 13 and 14.
    /// </summary>
    static int RussianForm(float count)
    {
        if (CountEndsWith(count, 1) && !CountEquals(count, 11))
            return 0;
        return CountEndsWith(count, 2, 3, 4) && !CountEquals(count, 12, 13, 14) ? 1 : 2;
    }

    static bool IsOneOf(Language language, params ReadOnlySpan<string> beginnings)
    {
        foreach (string beginning in beginnings)
        {
            if (language.Identifier.StartsWith(beginning, StringComparison.Ordinal))
                return true;
        }
        return false;
    }
}
