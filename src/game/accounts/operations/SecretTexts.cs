using System.Globalization;
using System.Net;
using System.Text.RegularExpressions;
using DezoUtils;

namespace DezoStore;

/// <summary>
/// Blots out what no log, event or report may hold. What was sent is known, and looked for in all of a text before anything is cut off:
/// nobody would recognise the half of a secret. The rest goes by what texts look like, since an answer that has come in pieces can't be
/// read any other way. It runs on the game's thread, and some texts are made to take long, so for that only the beginning is kept.
/// </summary>
static class SecretTexts
{
    const int Longest = 4 << 10;
    const string Blot = "****", Names = "email|password|access_token|refresh_token|device_push_token|token|code|url";
    const RegexOptions Options = RegexOptions.NonBacktracking | RegexOptions.IgnoreCase | RegexOptions.CultureInvariant;

    static readonly Regex s_EscapedLetter = new(@"\\+u([0-9a-f]{4})", Options);

    static readonly (Regex Pattern, string Instead)[] s_Patterns =
    [
        (new($"""(\\*"(?:{Names})\\*"\s*:\s*)(?:"(?:[^"\\]|\\.)*(?:"|\\?\z)|\\+"[^"]*"?|[^\s,]+)""", Options), $"$1\"{Blot}\""),
        (new($"""\b((?:{Names})=)[^&\s"<]+""", Options), $"$1{Blot}"),
        (new("""\b(Basic|Bearer)\s+[\w.~+/=-]+""", Options), $"$1 {Blot}"),
        // Pages that open once.
        (new("""(/account/change\w+/)[^\s"'<>]+""", Options), $"$1{Blot}"),
        // Web tokens all begin like this.
        (new("""eyJ[\w.-]+""", Options), Blot),
        (new("""[^\s"'<>()\[\]:;,=&\\]+(?:@|%40)[^\s"'<>()\[\]:;,&\\]+""", Options), Blot),
    ];

    /// <param name="known">Texts that are blotted out wherever they stand: whatever was sent can come back.</param>
    public static string Hide(string text, params IEnumerable<string?> known)
    {
        string[] secrets = [.. known.OfType<string>().Where(static secret => secret.Length > 0).Distinct()];
        string[] spelled = [.. secrets.SelectMany(static secret => new[] { secret, JsonConvert.SerializeObject(secret)[1..^1], Uri.EscapeDataString(secret) }).Distinct()];
        text = HideKnown(WriteOut(HideKnown(text, spelled)), spelled);
        string read = Read(text);
        // There are more spellings than anybody could list. A text that still holds a secret in another one isn't quoted at all.
        if (Array.Exists(secrets, secret => Read(secret).Trim() is { Length: > 0 } said && read.Contains(said, StringComparison.OrdinalIgnoreCase)))
            return Blot;

        bool isShortened = text.Length > Longest;
        // The half of a secret might not be recognised any more, so the cut goes between words.
        if (isShortened)
            text = text[..(text.LastIndexOfAny([' ', '\n', '"', ',', '<'], Longest - 1) + 1)];
        foreach ((Regex pattern, string instead) in s_Patterns)
            text = pattern.Replace(text, instead);
        return isShortened ? $"{text.TrimEnd(' ', '*')} …" : text;
    }

    static string HideKnown(string text, string[] secrets) =>
        secrets.Aggregate(text, static (text, secret) => text.Replace(secret, Blot, StringComparison.OrdinalIgnoreCase));

    /// <summary>
    /// Writes out letters that were escaped, since services do that to some that needn't be. A quotation mark that JSON has escaped keeps a
    /// backslash, so that it doesn't end the text.
    /// </summary>
    static string WriteOut(string text) => WebUtility.HtmlDecode(s_EscapedLetter.Replace(text, static match =>
    {
        char letter = (char)int.Parse(match.Groups[1].ValueSpan, NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        return letter is '"' or '\\' ? $"\\{letter}" : letter.ToString();
    }));

    /// <summary>Undoes the escapes that a text got for JSON, a page, a form or an address, or for one inside another, so that different spellings can be compared.</summary>
    static string Read(string text)
    {
        const int Layers = 3;
        for (int i = 0; i < Layers; i++)
            text = Uri.UnescapeDataString(WriteOut(text)).Replace("\\", "").Replace('+', ' ');
        return text;
    }
}
