using System.Text.RegularExpressions;

namespace DezoLocalization;

/// <summary>A language identifier and its parts: zh-Hant-TW is the language zh, written in Hant, as in TW.</summary>
public readonly partial record struct Data
{
    [GeneratedRegex(@"^([a-z]{2,3})\W?([A-Z][a-z]{2,})?\W?([A-Z]{2})?$")]
    private static partial Regex Format();

    /// <summary>Reads the parts of an identifier. The text itself stays as it is, whatever stands between them.</summary>
    public Data(string identifier)
    {
        if (string.IsNullOrEmpty(identifier))
            throw new ArgumentNullException(nameof(identifier));
        if (!TryParse(identifier, out this))
            throw new ArgumentException("Invalid format", nameof(identifier));
    }

    public Data(string languageCode, string? scriptCode, string? countryCode)
    {
        if (string.IsNullOrEmpty(languageCode))
            throw new ArgumentNullException(nameof(languageCode));
        LanguageCode = languageCode;
        ScriptCode = scriptCode;
        CountryCode = countryCode;
        Identifier = string.Join('-', new[] { languageCode, scriptCode, countryCode }.Where(part => !string.IsNullOrEmpty(part)));
    }

    public string Identifier { get; private init; }
    public string? CountryCode { get; private init; }
    public string LanguageCode { get; private init; }
    public string? ScriptCode { get; private init; }

    public static bool IsValid(string? identifier) => TryParse(identifier, out _);
    public static bool IsValid(string? languageCode, string? scriptCode, string? countryCode) => !string.IsNullOrEmpty(languageCode);

    /// <summary>
    /// The next wider identifier: without its country. A language in a script of its own has none, since the language alone
    /// would be in another script.
    /// </summary>
    public static string? GetParentIdentifier(string identifier) => new Data(identifier) switch
    {
        { CountryCode: null } => null,
        { ScriptCode: null } data => data.LanguageCode,
        var data => $"{data.LanguageCode}-{data.ScriptCode}",
    };

    static bool TryParse(string? identifier, out Data data)
    {
        data = default;
        if (identifier is null || Format().Match(identifier) is not { Success: true } match)
            return false;
        data = new() { Identifier = identifier, LanguageCode = match.Groups[1].Value, ScriptCode = Part(2), CountryCode = Part(3) };
        return true;

        string? Part(int group) => match.Groups[group].Success ? match.Groups[group].Value : null;
    }
}
