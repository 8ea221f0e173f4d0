using System.Globalization;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Stagehand;

/// <summary>What the system around the window knows and does.</summary>
public static unsafe class SdlSystem
{
    /// <summary>The languages that the owner reads, best first, as language, script where it tells two apart, and country: de-DE, zh-Hant-TW.</summary>
    public static string[] GetLanguages() => OperatingSystem.IsLinux() ? GetLanguages(Environment.GetEnvironmentVariable) : AskLanguages();

    /// <summary>Reads the languages from a Linux desktop's variables, best first, as all its programs do: those of a list, then that of the locale, for which one variable outranks the next.</summary>
    internal static string[] GetLanguages(Func<string, string?> variable)
    {
        string locale = ((string[])["LC_ALL", "LC_MESSAGES", "LANG"]).Select(variable).FirstOrDefault(static value => !string.IsNullOrEmpty(value)) ?? "";
        return
        [
            .. $"{variable("LANGUAGE")}:{locale}".Split(':')
                // As in de_AT.UTF-8@euro.
                .Select(static name => name.Split('.', '@')[0].Split('_', '-'))
                .Where(static parts => parts[0] is not ("" or "C" or "POSIX"))
                .Select(static parts => Compose(parts[0], parts.ElementAtOrDefault(1)))
                .Distinct(),
        ];
    }

    static string[] AskLanguages()
    {
        using SDLPointerArray<SDL_Locale>? locales = SDL_GetPreferredLocales();
        string[] languages = new string[locales?.Count ?? 0];
        for (int i = 0; i < languages.Length; i++)
        {
            SDL_Locale locale = locales![i];
            languages[i] = Compose(Marshal.PtrToStringUTF8((nint)locale.language) ?? "en", Marshal.PtrToStringUTF8((nint)locale.country));
        }
        return languages;
    }

    /// <summary>
    /// Opens a page in the system's browser; false when that can't be done. Nothing but web pages is opened: an address may come from a
    /// server. The log names only the page's site: some addresses open once and for one person alone.
    /// </summary>
    public static bool OpenPage(string address)
    {
        if (!Uri.TryCreate(address, UriKind.Absolute, out Uri? page) || page.Scheme is not ("https" or "http"))
        {
            Log.Warning("What is no web page isn't opened.");
            return false;
        }
        if (SDL_OpenURL(page.AbsoluteUri))
            return true;
        Log.Warning($"No page of {page.GetLeftPart(UriPartial.Authority)} can be opened: {SDL_GetError()}");
        return false;
    }

    static string Compose(string language, string? country)
    {
        // A number stands for a part of the world: es-419 is the Spanish of Latin America.
        if (string.IsNullOrEmpty(country) || char.IsAsciiDigit(country[0]))
            return language;
        if (language != "zh")
            return $"{language}-{country}";
        try
        {
            return $"{CultureInfo.GetCultureInfo($"{language}-{country}").Parent.Name}-{country}";
        }
        catch (CultureNotFoundException)
        {
            return $"{language}-{country}";
        }
    }
}
