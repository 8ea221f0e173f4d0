using System.Globalization;

namespace DezoUtils;

/// <summary>
/// Dates as texts. What is written is what the clock on the wall says, whatever its zone: the "Z" at the end of the stored
/// forms is only a letter.
/// </summary>
public static class DateTimeUtil
{
    const string Stored = "u";
    const string Iso8601 = "yyyy-MM-dd'T'HH:mm:ss.fff'Z'";

    public static string ToString(DateTime date) => date.ToString(Stored, CultureInfo.InvariantCulture);

    /// <summary>Reads the stored form or, failing that, any form that is understood everywhere.</summary>
    public static bool TryParse(string? text, out DateTime date) =>
        DateTime.TryParseExact(text, Stored, CultureInfo.InvariantCulture, DateTimeStyles.None, out date)
        || DateTime.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.None, out date);

    /// <summary>Reads a date: the first day of year 1 for a text that is none.</summary>
    public static DateTime ToDateTime(string? text) => TryParse(text, out DateTime date) ? date : DateTime.MinValue;

    public static string ToIso8601String(DateTime date) => date.ToString(Iso8601, CultureInfo.InvariantCulture);

    public static bool TryParseIso8601StringToDateTime(string? text, out DateTime date) =>
        DateTime.TryParseExact(text, Iso8601, CultureInfo.InvariantCulture, DateTimeStyles.None, out date);

    public static DateTime Iso8601StringToDateTime(string text) =>
        DateTime.ParseExact(text, Iso8601, CultureInfo.InvariantCulture, DateTimeStyles.None);

    public static DateTime ToUtcDateTime(double milliseconds) => DateTime.UnixEpoch.AddMilliseconds(milliseconds);

    public static double ToUtcMillisecondsSinceEpoch(DateTime date) => (date - DateTime.UnixEpoch).TotalMilliseconds;

    public static double UtcNowMillisecondsSinceEpoch() => ToUtcMillisecondsSinceEpoch(Clock.UtcNow);

    /// <summary>A date for people to read, in the language's own words.</summary>
    public static string ToLocalizedString(DateTime date, string languageIdentifier, string format, bool capitalizeFirstLetter)
    {
        string text;
        try
        {
            text = date.ToString(format, CultureInfo.GetCultureInfo(CultureOf(languageIdentifier)));
        }
        catch (Exception exception) when (exception is FormatException or CultureNotFoundException or ArgumentOutOfRangeException)
        {
            Log.Error(exception.Message);
            text = date.ToString(format, CultureInfo.CurrentCulture);
        }
        return capitalizeFirstLetter && text.Length > 0 ? char.ToUpper(text[0], CultureInfo.CurrentCulture) + text[1..] : text;
    }

    static string CultureOf(string languageIdentifier) => languageIdentifier switch
    {
        "zh-Hant" => "zh-HK",
        "zh-Hans" => "zh-CN",
        "es" => "es-ES",
        "ru" => "ru-RU",
        "fr" => "fr-FR",
        "de" => "de-DE",
        "pt-BR" => "pt-BR",
        "ja" => "ja-JP",
        _ => "en-US",
    };
}
