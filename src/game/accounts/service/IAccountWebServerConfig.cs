namespace DezoStore;

/// <summary>The web service of the accounts, as those see it who send requests there. A token that is missing is null.</summary>
public interface IAccountWebServerConfig
{
    string AccountApiServerUrl { get; }
    string? AccessToken { get; set; }

    /// <summary>The token with which new ones are fetched. Setting it tells the other titles on the device, too.</summary>
    string? RefreshToken { get; set; }

    /// <summary>The latest token that any title on the device has left for the others.</summary>
    string? SharedToken { get; }

    /// <summary>What authorises the requests of somebody who isn't signed in.</summary>
    string BasicAuthorizationToken { get; }

    /// <summary>Whether authorisation has failed. This is for callers to remember; the service neither sets nor reads it.</summary>
    bool AuthorizationFailed { get; set; }

    bool IsFetchingToken { get; }

    /// <summary>Renews both tokens. Whoever needs them waits until <see cref="IsFetchingToken"/> is false and looks whether there is one.</summary>
    void FetchToken();

    /// <summary>Another number whenever somebody has signed in. An answer that was asked for before that is no longer for whoever is signed in now.</summary>
    int SignIns => 0;
}
