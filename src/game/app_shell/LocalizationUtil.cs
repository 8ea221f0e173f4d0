using DezoLocalization;

namespace DezoApp;

/// <summary>The shell's own texts.</summary>
public static class LocalizationUtil
{
    const string TableName = "DezoApp/Strings";

    static readonly PerSession<LocalizedStringReference?> s_Table = new(static () => NamedResources.Load<LocalizedStringReference>(TableName));

    // A text that no table has is the caller's own.
    public static string GetString(string key, string value) => s_Table.Value?.GetString(key, value) ?? value;
    public static string GetString(string key, string value, Locale locale) => s_Table.Value?.GetString(key, value, locale) ?? value;
    public static string GetStringFormat(string key, string value, params object?[] args) => s_Table.Value?.GetStringFormat(key, value, args) ?? value;
    public static string GetStringFormat(string key, string value, Locale locale, params object?[] args) => s_Table.Value?.GetStringFormat(key, value, locale, args) ?? value;
}
