using System.Text;
using System.Text.Json;
using DezoUtils;

namespace DezoStore.Accounts.Utils;

public static class JsonWebTokenUtil
{
    /// <summary>The identifier of the account that a token names; null when the token can't be read. Anybody can have written it, so whoever makes a path of it has to check it.</summary>
    public static string? GetAccountId(string? accessToken) => GetPayload(accessToken)?.AccountId;

    public static WebTokenPayload? GetPayload(string? accessToken) => WebToken.Create(accessToken)?.Payload;

    /// <exception cref="FormatException">The text has other letters, or too few.</exception>
    public static string Base64UrlDecode(string text)
    {
        if (!text.All(IsPlain))
            throw new FormatException("Only letters, digits, - and _ can stand there.");
        string padding = (text.Length % 4) switch { 2 => "==", 3 => "=", _ => "" };
        return Encoding.UTF8.GetString(Convert.FromBase64String(text.Replace('_', '/').Replace('-', '+') + padding));
    }

    public static string Base64UrlEncode(byte[] bytes) => Convert.ToBase64String(bytes).TrimEnd('=').Replace('+', '-').Replace('/', '_');

    static bool IsPlain(char letter) => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_';

    internal static T Read<T>(string json) where T : class => JsonConvert.DeserializeObject<T>(json) ?? throw new JsonException();

    internal static string Write(object record, bool pretty) => JsonConvert.SerializeObject(record, pretty ? JsonConvert.Formatting.Indented : JsonConvert.Formatting.None);
}
