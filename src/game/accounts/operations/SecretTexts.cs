using System.Text.RegularExpressions;
using DezoUtils;

namespace DezoStore;

/// <summary>
/// Blots out what no log, event or report may hold. It goes by what texts look like, since an answer that has come in pieces
/// can't be read any other way. Its time grows only with the length of the text, whatever the text is.
/// </summary>
static class SecretTexts
{
    const string Blot = "****", Names = "email|password|access_token|refresh_token|device_push_token|token|code|url";
    const RegexOptions Options = RegexOptions.NonBacktracking | RegexOptions.IgnoreCase | RegexOptions.CultureInvariant;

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

    /// <param name="known">What the text may hold besides: whatever was sent can come back.</param>
    public static string Hide(string text, params IEnumerable<string?> known)
    {
        foreach (string secret in known.OfType<string>().Where(secret => secret.Length > 0))
        {
            foreach (string written in new[] { secret, JsonConvert.SerializeObject(secret)[1..^1], Uri.EscapeDataString(secret) }.Distinct())
                text = text.Replace(written, Blot, StringComparison.OrdinalIgnoreCase);
        }
        foreach ((Regex pattern, string instead) in s_Patterns)
            text = pattern.Replace(text, instead);
        return text;
    }
}
