/*
 * Wraps a Data as a language of its own type, and hands parsing, checks and parts on to it.
 */
namespace DezoLocalization;

/// <summary>A language that content can be made for.</summary>
public readonly record struct Language
{
    /// <summary>
    /// Equality covers the identifier text as well as the parts, so "zhHans" and "zh-Hans" are
    /// different languages although both parse to zh and Hans.
    /// </summary>
    readonly Data m_Data;

    public Language(Data data) => m_Data = data;
    /// <summary>
    /// Throws on null, empty or malformed text; IsValid tests the same without throwing.
    /// </summary>
    public Language(string identifier) : this(new Data(identifier)) { }
    public Language(string languageCode, string? scriptCode, string? countryCode) : this(new Data(languageCode, scriptCode, countryCode)) { }

    /// <summary>The languages that the game's own content is made for.</summary>
    public static IReadOnlyList<Language> DefaultLanguages { get; } =
        [new("de"), new("en"), new("fr"), new("ja"), new("ru"), new("zh-Hans"), new("zh-Hant"), new("es"), new("pt-BR")];

    /// <summary>
    /// Null for a default Language, which no constructor has filled.
    /// </summary>
    public string Identifier => m_Data.Identifier;
    public string LanguageCode => m_Data.LanguageCode;
    public string? ScriptCode => m_Data.ScriptCode;
    public string? CountryCode => m_Data.CountryCode;

    public static string? GetParentIdentifier(string identifier) => Data.GetParentIdentifier(identifier);
    public static bool IsValid(string? identifier) => Data.IsValid(identifier);
    /// <summary>
    /// Only an empty or null language code fails; the form of the codes isn't looked at.
    /// </summary>
    public static bool IsValid(string? languageCode, string? scriptCode, string? countryCode) => Data.IsValid(languageCode, scriptCode, countryCode);

    public override string ToString() => Identifier;
}
