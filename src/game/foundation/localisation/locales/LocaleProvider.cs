using System.Text.Json;
using DezoUtils;

namespace DezoLocalization;

/// <summary>Where the game's locale comes from: the device and, before it, a choice that was stored.</summary>
public static class LocaleProvider
{
    public const string PreferencesKey = "DezoLocalization.LocaleProvider";

    /// <summary>A locale as the device or a stored choice tells it; either part can be missing.</summary>
    public sealed class Json
    {
        public string? localeIdentifier;
        public string[]? preferredLanguageIdentifiers;
    }

    /// <summary>Has characters drawn as the player's first language draws them. Runs before the first scene.</summary>
    public static void Init()
    {
        Locale.OnLocaleDidChange += static (_, locale) => ShowIn(locale);
        ShowIn(Locale.Current);
    }

    public static Locale GetLocale()
    {
        Json[] sources = [ReadFromPreferences(), ReadFromNativePrefs()];
        return new(GetLocaleIdentifier(sources), GetPreferredLanguages(sources));
    }

    public static Json ReadFromNativePrefs() => new()
    {
        localeIdentifier = DeviceProfile.Current.Locale,
        preferredLanguageIdentifiers = [.. DeviceProfile.Current.Languages],
    };

    /// <summary>Reads the stored choice. One that can't be read counts as none: texts must show whatever has happened to it.</summary>
    public static Json ReadFromPreferences()
    {
        try
        {
            return JsonConvert.DeserializeObject<Json>(Preferences.GetText(PreferencesKey)) ?? new Json();
        }
        catch (JsonException exception)
        {
            Log.Warning($"[LocaleProvider] The stored locale is damaged and not used: {exception.Message}");
            return new Json();
        }
    }

    /// <summary>Stores a choice for the next time that the locale is read. It doesn't change the current one.</summary>
    public static void WriteToPreferences(string? localeIdentifier, string[]? preferredLanguageIdentifiers)
    {
        Json choice = new() { localeIdentifier = localeIdentifier, preferredLanguageIdentifiers = preferredLanguageIdentifiers };
        Preferences.SetText(PreferencesKey, JsonConvert.SerializeObject(choice, JsonConvert.Formatting.Indented));
    }

    public static void ClearPreferences() => Preferences.Delete(PreferencesKey);

    /// <summary>The locale of the first source that names a valid one.</summary>
    public static string GetLocaleIdentifier(Json[] sources) =>
        sources.Select(source => source.localeIdentifier).FirstOrDefault(Data.IsValid) ?? "en-US";

    /// <summary>The languages of all sources, one after the other.</summary>
    public static Language[] GetPreferredLanguages(Json[] sources)
    {
        Language[] languages = [.. sources
            .SelectMany(source => source.preferredLanguageIdentifiers ?? [])
            .Distinct()
            .Where(Data.IsValid)
            .Select(identifier => new Language(identifier))];
        return languages.Length > 0 ? languages : [new Language("en")];
    }

    static void ShowIn(Locale locale) => Font.Language = locale.PreferredLanguages is [var first, ..] ? first.Identifier : "en";
}
