using System.Text;
using System.Text.Json;

namespace DezoStore.Accounts.Utils;

/// <summary>
/// What the account service hands out to those who are signed in. It is read and never verified, which only the service can do: what
/// it says is a claim.
/// </summary>
public sealed class WebToken
{
    public WebTokenHeader Header { get; set; } = new();
    public WebTokenPayload Payload { get; set; } = new();
    public WebTokenSignature Signature { get; set; } = new("");

    /// <summary>Reads a token; null for what is none.</summary>
    public static WebToken? Create(string? accessToken)
    {
        if (accessToken?.Split('.') is not [var header, var payload, var signature])
            return null;
        try
        {
            return new WebToken
            {
                Header = WebTokenHeader.FromJson(JsonWebTokenUtil.Base64UrlDecode(header)),
                Payload = WebTokenPayload.FromJson(JsonWebTokenUtil.Base64UrlDecode(payload)),
                Signature = new(signature),
            };
        }
        catch (Exception exception) when (exception is FormatException or JsonException)
        {
            return null;
        }
    }

    public string Encode() => $"{EncodePart(Header.ToJson())}.{EncodePart(Payload.ToJson())}.{Signature.Signature}";

    static string EncodePart(string json) => JsonWebTokenUtil.Base64UrlEncode(Encoding.UTF8.GetBytes(json));
}

public sealed class WebTokenHeader
{
    public string Algorithm { get; set; } = "";
    public string TokenFormat { get; set; } = "";
    public string Token { get; set; } = "";

    public static WebTokenHeader FromJson(string json)
    {
        Json record = JsonWebTokenUtil.Read<Json>(json);
        return new() { Algorithm = record.alg ?? "", TokenFormat = record.typ ?? "", Token = record.tok ?? "" };
    }

    public string ToJson(bool pretty = false) => JsonWebTokenUtil.Write(new Json(Algorithm, TokenFormat, Token), pretty);

    public sealed record Json(string? alg, string? typ, string? tok);
}

public sealed class WebTokenPayload
{
    public string AccountId { get; set; } = "";
    public DateTime DeviceLogin { get; set; } = DateTime.UnixEpoch;
    public DateTime Expiry { get; set; } = DateTime.UnixEpoch;
    public string Audience { get; set; } = "";
    public string Issuer { get; set; } = "";
    public string Subject { get; set; } = "";

    public static WebTokenPayload FromJson(string json)
    {
        Json record = JsonWebTokenUtil.Read<Json>(json);
        return new()
        {
            AccountId = record.id ?? "",
            DeviceLogin = ToDate(record.iat),
            Expiry = ToDate(record.exp),
            Audience = record.aud ?? "",
            Issuer = record.iss ?? "",
            Subject = record.sub ?? "",
        };
    }

    public string ToJson(bool pretty = false) => JsonWebTokenUtil.Write(new Json(AccountId, ToSeconds(DeviceLogin), ToSeconds(Expiry), Audience, Issuer, Subject), pretty);

    /// <summary>The date that is so many seconds after the beginning of 1970. A number for which no calendar has a date gives that beginning.</summary>
    static DateTime ToDate(long seconds) =>
        seconds >= ToSeconds(DateTime.MinValue) && seconds <= ToSeconds(DateTime.MaxValue) ? DateTime.UnixEpoch.AddSeconds(seconds) : DateTime.UnixEpoch;

    static long ToSeconds(DateTime date) => (date.Ticks - DateTime.UnixEpoch.Ticks) / TimeSpan.TicksPerSecond;

    public sealed record Json(string? id, long iat, long exp, string? aud, string? iss, string? sub);
}

public sealed record WebTokenSignature(string Signature);
