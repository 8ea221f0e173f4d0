namespace DezoStore;

/// <summary>Stands in for the web service. Only whether there are tokens matters, and all instances share them.</summary>
public sealed class MockAccountWebServerConfig : IAccountWebServerConfig
{
    public const string AccessTokenKey = "Dezo.WebService.Accounts.Mock.AccessToken";
    public const string RefreshTokenKey = "Dezo.WebService.Accounts.Mock.RefreshToken";

    /// <summary>The text that stands in for every token. It is no web token, so no account can be read from it.</summary>
    internal const string Placeholder = "mock";

    public string AccountApiServerUrl => "";
    public string StoreApiServerUrl => "";
    public string? AccessToken { get => Get(AccessTokenKey); set => Set(AccessTokenKey, value); }
    public string? RefreshToken { get => Get(RefreshTokenKey); set => Set(RefreshTokenKey, value); }
    public string? SharedToken => RefreshToken;
    public string BasicAuthorizationToken => "";
    public bool AuthorizationFailed { get; set; }
    public bool IsFetchingToken { get; set; }

    public void FetchToken() { }

    static string? Get(string key) => Preferences.GetText(key) is { Length: > 0 } token ? token : null;

    static void Set(string key, string? token)
    {
        if (string.IsNullOrEmpty(token))
            Preferences.Delete(key);
        else
            Preferences.SetText(key, token);
    }
}
