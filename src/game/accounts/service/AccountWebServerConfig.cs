using System.Collections;
using System.Text;
using DezoLocalization;
using DezoPlatform;
using DezoUtils;

namespace DezoStore;

/// <summary>The game's side of the web service: where it is, who speaks, and the tokens of the parent who is signed in.</summary>
public sealed class AccountWebServerConfig : IAccountWebServerConfig
{
    public enum AuthorizationType { None = 0, Basic = 1, Bearer = 2 }

    public const string AccessTokenKey = "Dezo.WebService.Accounts.AccessToken";
    public const string RefreshTokenKey = "Dezo.WebService.Accounts.RefreshToken";

    public const string ContentType = "application/json";
    public const string AcceptHeader = "application/vnd.vessano.dezo-account-api+json; version=1.0.0";

    /// <summary>Less than a request may take, so that whoever waits for new tokens can still use them.</summary>
    static readonly TimeSpan s_LongestRefresh = TimeSpan.FromSeconds(20);

    static readonly PerSession<int> s_SignIns = new();

    string? m_BasicAuthorizationToken;

    /// <exception cref="InvalidOperationException">The build has no settings for the layer.</exception>
    public AccountWebServerConfig() : this(StorePrefs.Instance.WebService.ServerUrl, StorePrefs.Instance.WebService.ClientId, StorePrefs.Environment) { }

    public AccountWebServerConfig(string apiServerUrl, string clientId, StoreEnvironment environment)
    {
        (AccountApiServerUrl, ClientId, Environment) = (apiServerUrl, clientId, environment);
    }

    public string AccountApiServerUrl { get; }
    public string ClientId { get; }
    public StoreEnvironment Environment { get; }
    public bool AuthorizationFailed { get; set; }
    public bool IsFetchingToken { get; private set; }
    public int SignIns => s_SignIns.Value;

    public string? AccessToken { get; set; }
    public string? RefreshToken { get; set; }
    public string? SharedToken => null;

    public string BasicAuthorizationToken => m_BasicAuthorizationToken ??= Convert.ToBase64String(Encoding.UTF8.GetBytes($"{ClientId}:{DeviceId}"));

    public static string AcceptLanguageHeader => DeviceLocale;
    public static string DeviceLocale => Locale.Current.Identifier;
    public static string DeviceName => DeviceProfile.Current.Name is "<unknown>" ? DeviceProfile.Current.Model : DeviceProfile.Current.Name;
    public static string Platform => PlatformUtil.ActivePlatform.ToString();
    public static string DeviceId => DeviceProfile.Current.Identifier;

    public void FetchToken() { }

    public static WebRequest CreateRequest(string url, string method, AuthorizationType authorizationType, string? authorizationToken)
    {
        WebRequest request = new(url) { Method = method };
        request.Headers["Content-Type"] = ContentType;
        request.Headers["Accept"] = AcceptHeader;
        request.Headers["Accept-Language"] = AcceptLanguageHeader;
        if (authorizationType != AuthorizationType.None && !string.IsNullOrEmpty(authorizationToken))
            request.Headers["Authorization"] = $"{authorizationType} {authorizationToken}";
        return request;
    }

    public static bool IsRequestSuccessful(WebRequest request) => request.IsSuccessful;
}
