using System.Collections;
using DezoUtils;

namespace DezoStore;

/// <summary>
/// What all requests to the accounts' web service have in common. A derived one calls <see cref="RunOperation"/> when it is made;
/// its routine sends the request and then says how it went.
/// </summary>
public abstract class AccountOperation(IAccountWebServerConfig? webServerConfig) : IAccountOperation
{
    static readonly TimeSpan s_LongestRequest = TimeSpan.FromSeconds(30);
    static readonly TimeSpan s_Freshness = TimeSpan.FromMinutes(10);

    readonly int m_SignInsBefore = webServerConfig?.SignIns ?? 0;

    public AccountOperationError Error { get; protected set; }
    public AccountOperationState State { get; protected set; }
    public DateTime ExpiresAt { get; protected set; }
    public string RequestUrl { get; protected set; } = "";
    public long RequestResponseCode { get; protected set; }
    public string RequestResult { get; protected set; } = "";
    public bool KeepWaiting => State == AccountOperationState.Running;

    public bool HasExpiredData => State switch
    {
        AccountOperationState.Unknown => false,
        AccountOperationState.Error => true,
        _ => ExpiresAt > DateTime.MinValue && ExpiresAt < Clock.UtcNow,
    };

    protected IAccountWebServerConfig? WebServerConfig { get; } = webServerConfig;

    /// <summary>Whether somebody has signed in since the operation was made, so that its answer is no longer for whoever is signed in.</summary>
    protected bool IsOvertaken => WebServerConfig?.SignIns != m_SignInsBefore;

    /// <summary>What was typed and mustn't be told to anybody but the service.</summary>
    protected string[] Confidential { get; init; } = [];

    /// <summary>Ends the operation. The request itself goes on: an answer that comes later is still taken in.</summary>
    public virtual void Cancel()
    {
        if (State != AccountOperationState.Running)
            return;
        StoreContext.Store.Warning("[[WebService]  Cancelled state set");
        End(AccountOperationError.Cancelled);
    }

    protected static DateTime GetExpiresAt(AccountOperationState state) => state switch
    {
        AccountOperationState.Running => Clock.UtcNow + s_LongestRequest,
        AccountOperationState.Complete => Clock.UtcNow + s_Freshness,
        _ => DateTime.MinValue,
    };

    protected virtual void RunOperation(IEnumerator routine)
    {
        if (WebServiceCoroutineRunner.Instance is { } runner)
        {
            Start(runner, routine);
            return;
        }
        StoreContext.Store.Warning("[WebService] Could not start coroutine");
        End(AccountOperationError.Unknown);
    }

    private protected void Start(WebServiceCoroutineRunner runner, IEnumerator routine)
    {
        State = AccountOperationState.Running;
        DateTime deadline = ExpiresAt = GetExpiresAt(State);
        runner.StartRoutine(routine, GetType().Name);
        runner.StartRoutine(Watch(deadline), nameof(Watch));
    }

    /// <summary>Sends the request and keeps what comes of it.</summary>
    protected IEnumerator Send(WebRequest request, string? data = null)
    {
        RequestUrl = request.Address;
        if (data is not null)
            LogRequestData(data);
        yield return request.Send();
        RequestResponseCode = request.Status;
        RequestResult = Hide(request.AnswerText);
    }

    protected void Complete() => (Error, State) = (AccountOperationError.None, AccountOperationState.Complete);
    protected void End(AccountOperationError error) => (Error, State) = (error, AccountOperationState.Error);

    /// <summary>Ends the operation after a request to which the service has nothing to say but yes or no.</summary>
    private protected void EndWithoutReading(WebRequest request)
    {
        if (AccountWebServerConfig.IsRequestSuccessful(request))
            Complete();
        else
            End(request.Status == 401 ? AccountOperationError.AuthorizationFailed : AccountOperationError.Unknown);
        LogState();
    }

    /// <summary>Reads an answer; null for what nobody can read.</summary>
    protected internal static T? Read<T>(string answer) where T : class
    {
        try
        {
            return JsonConvert.DeserializeObject<T>(answer);
        }
        catch (System.Text.Json.JsonException)
        {
            return null;
        }
    }

    protected void LogRequestData(string data) => StoreContext.Store.Info($"[WebService] Request {State} ({RequestUrl}) :\n  sending data = {Hide(data)}.");

    protected void LogState()
    {
        string request = $"[WebService] Request {State} ({RequestUrl})";
        if (State == AccountOperationState.Error)
            StoreContext.Store.Warning($"{request} :\n  error = {Error}. \n  response code = {RequestResponseCode}.\n  received data = {RequestResult}.");
        else if (RequestResponseCode < 1 && string.IsNullOrEmpty(RequestResult))
            StoreContext.Store.Info(request);
        else
            StoreContext.Store.Info($"{request} :\n  response code = {RequestResponseCode}.\n  received data = {RequestResult}.");
    }

    string Hide(string text) => SecretTexts.Hide(text, [.. Confidential, WebServerConfig?.AccessToken, WebServerConfig?.RefreshToken, WebServerConfig?.BasicAuthorizationToken]);

    IEnumerator Watch(DateTime deadline)
    {
        while (State == AccountOperationState.Running)
        {
            if (Clock.UtcNow > deadline)
            {
                StoreContext.Store.Warning("[WebService] Cancelling operation due to timeout...");
                Cancel();
            }
            yield return null;
        }
    }
}
