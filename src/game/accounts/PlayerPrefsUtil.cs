using System.Globalization;

namespace DezoStore;

/// <summary>Keeps the preferences of editions apart: each puts a word of its own into the keys.</summary>
public static class PlayerPrefsUtil
{
    public const string DefaultPlayerPrefsPrefix = "DezoStore";

    static readonly PerSession<string?> s_CustomPlayerPrefsPrefix = new();

    public static string? CustomPlayerPrefsPrefix => s_CustomPlayerPrefsPrefix.Value;

    /// <summary>Sets the word that goes into the keys. The first one stays.</summary>
    public static void SetPlayerPrefsPrefix(string? prefix)
    {
        if (string.IsNullOrEmpty(CustomPlayerPrefsPrefix))
            s_CustomPlayerPrefsPrefix.Value = prefix;
    }

    /// <summary>Puts the edition's word in the place of {0} in a key.</summary>
    public static string AppendPlayerPrefsPrefix(string key) =>
        string.Format(CultureInfo.InvariantCulture, key, string.IsNullOrEmpty(CustomPlayerPrefsPrefix) ? DefaultPlayerPrefsPrefix : CustomPlayerPrefsPrefix);
}
