namespace DezoLocalization;

/// <summary>
/// A text of one language under its key. Where the text depends on a number it has several forms, of which the language's
/// rule picks one; the first is also the plain text. The empty value stands for a text that is missing.
/// </summary>
public readonly partial record struct LocalizedString(string? Key, string?[]? Values)
{
    static readonly PerSession<bool> s_LocalizeToKeys = new();

    /// <summary>An entry as the files have it. Reference and comment are for translators.</summary>
    public sealed class Json
    {
        public string reference = "";
        public string comment = "";
        public string key = "";
        public bool plural;
        public string?[]? values = [];
    }

    public LocalizedString(Json json) : this(json.key, json.values) { }

    /// <summary>Whether every lookup answers with the key, which shows where each text comes from.</summary>
    public static bool LocalizeToKeys
    {
        get => s_LocalizeToKeys.Value;
        set => s_LocalizeToKeys.Value = value;
    }

    /// <summary>The plain text; null for one that is missing or empty, so that the next language can answer.</summary>
    public string? GetString() => Form(0);

    public string? GetPluralString(float count, PluralizationRule? rule) => rule is null ? null : Form(rule(count));

    /// <summary>Fills in the placeholders. A translator's slip must not empty the page, so a text that can't be filled in stays as it is.</summary>
    internal static string Format(string text, object?[] args)
    {
        try
        {
            return string.Format(text, args);
        }
        catch (FormatException exception)
        {
            Log.Warning($"The text \"{text}\" can't be filled in with {args.Length} values: {exception.Message}");
            return text;
        }
    }

    string? Form(int index) => Values is not null && index >= 0 && index < Values.Length && Values[index] is { Length: > 0 } text ? text : null;
}
