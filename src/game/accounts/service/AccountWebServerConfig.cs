using System.Collections;
using System.Text;
using DezoLocalization;
using DezoPlatform;

namespace DezoStore;

/// <summary>The game's side of the web service: where it is, who speaks, and the tokens of the parent who is signed in.</summary>
public sealed class AccountWebServerConfig : IAccountWebServerConfig
{
    public enum AuthorizationType { None = 0, Basic = 1, Bearer = 2 }

    public const string AccessTokenKey = "Dezo.WebService.Accounts.AccessToken";
    public const string RefreshTokenKey = "Dezo.WebService.Accounts.RefreshToken";

    public const string ContentType = "application/json";
    public const string AcceptHeader = "application/vnd.vessano.dezo-account-api+json; version=1.0.0";

    const int LongestAnswer = 256 << 10;

    /// <summary>
    /// How long an answer with new tokens may take, in seconds. The service may have replaced the old ones long before, and then nothing
    /// but that answer keeps the parent signed in. Whoever waits for new tokens has a deadline of its own.
    /// </summary>
    const float LongestRefresh = 600;

    static readonly PerSession<int> s_SignIns = new();

    /// <summary>The refresh token that is being exchanged for new tokens, if any. It is worth nothing afterwards, so one exchange serves all who talk to the service.</summary>
    static readonly PerSession<string?> s_Renewed = new();

    string? m_BasicAuthorizationToken;

    /// <exception cref="InvalidOperationException">The build has no settings for the layer.</exception>
    public AccountWebServerConfig() : this(StorePrefs.Instance.WebService.ServerUrl, StorePrefs.Instance.WebService.ClientId, StorePrefs.Environment) { }

    public AccountWebServerConfig(string apiServerUrl, string clientId, StoreEnvironment environment)
    {
        AccountApiServerUrl = apiServerUrl;
        ClientId = clientId;
        Environment = environment;
        // Whoever signed in before titles shared anything is known to the others from now on.
        if (RefreshToken is { } token && string.IsNullOrEmpty(SharedToken))
            SharedKeychainUtil.WriteAccountToken(token, ProductLine);
    }

    /// <summary>Raised when somebody signs in, who may be somebody else than before.</summary>
    public event Action? WillSignIn;

    public string AccountApiServerUrl { get; }
    public string ClientId { get; }
    public StoreEnvironment Environment { get; }
    public bool AuthorizationFailed { get; set; }

    /// <summary>Whether new tokens are on their way. Those for a parent who has signed out keep nobody waiting.</summary>
    public bool IsFetchingToken => s_Renewed.Value is { } token && token == RefreshToken;

    public int SignIns => s_SignIns.Value;

    public string? AccessToken
    {
        get => Secrets.Get(AccessTokenKey);
        set
        {
            CountSignIn(value);
            Secrets.Set(AccessTokenKey, value);
        }
    }

    public string? RefreshToken
    {
        get => Secrets.Get(RefreshTokenKey);
        set
        {
            CountSignIn(value);
            KeepRefreshToken(value);
        }
    }

    public string? SharedToken => SharedKeychainUtil.ReadAccountToken(null);

    public string BasicAuthorizationToken => m_BasicAuthorizationToken ??= Convert.ToBase64String(Encoding.UTF8.GetBytes($"{ClientId}:{DeviceId}"));

    /// <summary>The language that the parent reads best.</summary>
    public static string AcceptLanguageHeader => Locale.Current.PreferredLanguages is [var first, ..] ? first.Identifier : DeviceLocale;

    public static string DeviceLocale => Locale.Current.Identifier;
    public static string DeviceName => DeviceProfile.Current.Name is "<unknown>" ? DeviceProfile.Current.Model : DeviceProfile.Current.Name;
    public static string Platform => PlatformUtil.ActivePlatform.ToString();
    public static string DeviceId => DeviceProfile.Current.Identifier;

    static string? ProductLine => StorePrefs.Find()?.WebService.ConfigProductLine;

    public void FetchToken()
    {
        if (!IsFetchingToken && RefreshToken is { } token)
            WebServiceCoroutineRunner.Instance?.StartRoutine(FetchToken(token), nameof(FetchToken));
    }

    IEnumerator FetchToken(string token)
    {
        s_Renewed.Value = token;
        try
        {
            StoreContext.Store.Info("[AccountWebServerConfig] Fetching new token");
            using WebRequest request = CreateRequest($"{AccountApiServerUrl}/auth/token", "POST", AuthorizationType.Bearer, token);
            request.Patience = LongestRefresh;
            yield return request.Send();
            // Whoever has signed in or out meanwhile has nothing to do with this answer.
            if (RefreshToken == token)
                TakeTokens(request);
        }
        finally
        {
            if (s_Renewed.Value == token)
                s_Renewed.Value = null;
        }
    }

    void TakeTokens(WebRequest request)
    {
        if (IsRequestSuccessful(request))
        {
            if (TokensJson.Read(request.AnswerText) is not { } tokens)
            {
                StoreContext.Store.Error("[AccountWebServerConfig] Could not parse new token");
                return;
            }
            Secrets.Set(AccessTokenKey, tokens.access_token);
            KeepRefreshToken(tokens.refresh_token);
            StoreContext.Store.Info("[AccountWebServerConfig] Fetch token complete");
        }
        else if (request.Status == 401)
        {
            StoreContext.Store.Error("[AccountWebServerConfig] Fetch token failed with response code 401. Tokens have been invalidated");
            Secrets.Set(AccessTokenKey, null);
            KeepRefreshToken(null);
        }
        else
        {
            StoreContext.Store.Error($"[AccountWebServerConfig] Fetch token failed with response code {request.Status}");
        }
    }

    void CountSignIn(string? token)
    {
        if (string.IsNullOrEmpty(token))
            return;
        s_SignIns.Value++;
        WillSignIn?.Invoke();
    }

    static void KeepRefreshToken(string? token)
    {
        Secrets.Set(RefreshTokenKey, token);
        if (string.IsNullOrEmpty(token))
            SharedKeychainUtil.DeleteAccountToken(ProductLine);
        else
            SharedKeychainUtil.WriteAccountToken(token, ProductLine);
    }

    /// <param name="authorizationToken">The token that says who sends the request. Without one, nobody is named.</param>
    public static WebRequest CreateRequest(string url, string method, AuthorizationType authorizationType, string? authorizationToken)
    {
        WebRequest request = new(url) { Method = method, Limit = LongestAnswer };
        request.Headers["Content-Type"] = ContentType;
        request.Headers["Accept"] = AcceptHeader;
        request.Headers["Accept-Language"] = AcceptLanguageHeader;
        string description = $"({url})\n  Content-Type = {ContentType}\n  AcceptHeader = {AcceptHeader}\n  Accept-Language = {AcceptLanguageHeader}";
        if (authorizationType != AuthorizationType.None && !string.IsNullOrEmpty(authorizationToken))
        {
            request.Headers["Authorization"] = $"{authorizationType} {authorizationToken}";
            description += $"\n  Authorization = {authorizationType}";
        }
        StoreContext.Store.Info($"[WebService] Created Request {description}");
        return request;
    }

    public static bool IsRequestSuccessful(WebRequest request) => request.IsSuccessful;
}
