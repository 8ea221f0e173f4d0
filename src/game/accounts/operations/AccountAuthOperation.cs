using System.Collections;
using static DezoStore.AccountWebServerConfig;

namespace DezoStore;

/// <summary>
/// A request of the parent who is signed in. Tokens grow old: an attempt that the service no longer believes sets
/// <see cref="AccountOperationError.AuthorizationFailed"/> and keeps running, and then there is one more with new tokens.
/// </summary>
public abstract class AccountAuthOperation(IAccountWebServerConfig? webServerConfig) : AccountOperation(webServerConfig)
{
    /// <summary>Makes one attempt at the request.</summary>
    protected abstract IEnumerator RunOperationImpl();

    protected void RunOperationWithAuth()
    {
        if (WebServiceCoroutineRunner.Instance is not { } runner)
        {
            StoreContext.Store.Info("[AccountOperation][Error] Could not start coroutine");
            End(AccountOperationError.Unknown);
        }
        else if (string.IsNullOrEmpty(WebServerConfig?.RefreshToken))
        {
            StoreContext.Store.Info("[AccountOperation][Error] Cannot start an authenticated operation without a token.");
            End(AccountOperationError.Unknown);
        }
        else
        {
            Start(runner, RunWithAuth(WebServerConfig));
        }
    }

    /// <summary>Makes an attempt to get what lies at a path of the service. The answer goes to the reader, which says whether it makes sense.</summary>
    private protected IEnumerator Ask(string path, Func<string, bool> read) =>
        Ask(CreateRequest(WebServerConfig!.AccountApiServerUrl + path, "GET", AuthorizationType.Bearer, WebServerConfig.AccessToken), read);

    /// <summary>Makes an attempt with a request, and disposes it. The answer goes to the reader, which says whether it makes sense.</summary>
    private protected IEnumerator Ask(WebRequest request, Func<string, bool> read)
    {
        using WebRequest sent = request;
        yield return Send(request);
        if (IsOvertaken)
        {
            End(AccountOperationError.Cancelled);
        }
        else if (request.Status == 401)
        {
            Error = AccountOperationError.AuthorizationFailed;
        }
        else if (!IsRequestSuccessful(request))
        {
            End(AccountOperationError.Unknown);
        }
        else if (read(request.AnswerText))
        {
            Complete();
            ExpiresAt = GetExpiresAt(State);
        }
        else
        {
            End(AccountOperationError.ResponseParsingFailed);
        }
        LogState();
    }

    IEnumerator RunWithAuth(IAccountWebServerConfig config)
    {
        string? token = config.AccessToken;
        yield return RunOperationImpl();
        if (!WasNotBelieved)
            yield break;

        StoreContext.Store.Info($"[AccountOperation][Info] Authorization Failed, Refreshing tokens for {RequestUrl}");
        // Another request that was refused earlier may have renewed the tokens for all.
        if (!IsOvertaken && config.AccessToken == token)
            config.FetchToken();
        while (config.IsFetchingToken && KeepWaiting)
            yield return null;
        if (!KeepWaiting)
            yield break;
        if (IsOvertaken || string.IsNullOrEmpty(config.AccessToken))
        {
            StoreContext.Store.Info($"[AccountOperation][Info] Refreshing token failed for {RequestUrl}.");
            End(AccountOperationError.AuthorizationFailed);
            yield break;
        }

        StoreContext.Store.Info($"[AccountOperation][Info] Refreshing token was successful for {RequestUrl}");
        yield return RunOperationImpl();
        if (WasNotBelieved)
            State = AccountOperationState.Error;
    }

    bool WasNotBelieved => State == AccountOperationState.Running && Error == AccountOperationError.AuthorizationFailed;
}
