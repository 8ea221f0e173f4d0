using System.Collections;
using static DezoStore.AccountWebServerConfig;

namespace DezoStore;

/// <summary>
/// Signs out. Whatever the service answers, and also when it doesn't, nobody is signed in afterwards. An error only says that the service
/// may not know; without a network it isn't asked, and that is no error.
/// </summary>
public sealed class AccountSignOutOperation : AccountOperation
{
    public AccountSignOutOperation(IAccountWebServerConfig? webServerConfig) : base(webServerConfig)
    {
        if (webServerConfig is null)
        {
            StoreContext.Store.Info("[AccountSignOutOperation][Error] WebServerConfig is null");
            End(AccountOperationError.Unknown);
            return;
        }
        AccountCredentialsOperation.GiveUpAll();
        if (WebServiceCoroutineRunner.Instance is { } runner)
        {
            Start(runner, SignOut(webServerConfig));
        }
        else
        {
            StoreContext.Store.Info("[AccountSignOutOperation][Error] Could not start coroutine");
            End(AccountOperationError.Unknown);
            ForgetTokens(webServerConfig);
        }
    }

    /// <summary>Whether the service may be asked once more. By now the tokens may be those of somebody else, who wants to stay.</summary>
    bool CanTryAgain => KeepWaiting && !IsOvertaken;

    public override void Cancel()
    {
        bool wasRunning = KeepWaiting;
        base.Cancel();
        if (wasRunning)
            ForgetTokens(WebServerConfig!);
    }

    IEnumerator SignOut(IAccountWebServerConfig config)
    {
        try
        {
            RequestUrl = $"{config.AccountApiServerUrl}/auth/logout";
            if (DeviceProfile.Current.Network == NetworkKind.None)
                yield break;
            yield return Attempt(config);
            if (Error != AccountOperationError.AuthorizationFailed || !CanTryAgain)
                yield break;
            config.FetchToken();
            while (config.IsFetchingToken && KeepWaiting)
                yield return null;
            if (CanTryAgain && !string.IsNullOrEmpty(config.AccessToken))
                yield return Attempt(config);
        }
        finally
        {
            // This also runs when the game ends meanwhile.
            State = Error == AccountOperationError.None ? AccountOperationState.Complete : AccountOperationState.Error;
            ForgetTokens(config);
        }
    }

    IEnumerator Attempt(IAccountWebServerConfig config)
    {
        using WebRequest request = CreateRequest(RequestUrl, "POST", AuthorizationType.Bearer, config.AccessToken);
        yield return Send(request);
        Error = IsRequestSuccessful(request) ? AccountOperationError.None
            : request.Status == 401 ? AccountOperationError.AuthorizationFailed
            : AccountOperationError.Unknown;
    }

    /// <summary>Deletes the tokens, but not those of somebody who has signed in since.</summary>
    void ForgetTokens(IAccountWebServerConfig config)
    {
        if (!IsOvertaken)
            (config.AccessToken, config.RefreshToken) = (null, null);
    }
}
