using System.Collections;

namespace DezoStore;

/// <summary>A request that sends nothing, and ends as its preset says: a moment later, or not before it is given up.</summary>
public abstract class MockAccountOperation() : AccountOperation(new MockAccountWebServerConfig())
{
    /// <summary>Has the operation wait for an answer that doesn't come.</summary>
    private protected static T NeverEnds<T>(T operation) where T : MockAccountOperation
    {
        operation.RunOperation(RunUntilExpires());
        return operation;
    }

    private protected static T Fails<T>(T operation, AccountOperationError error = AccountOperationError.Unknown, Action<T>? then = null) where T : MockAccountOperation =>
        Ends(operation, () =>
        {
            operation.End(error);
            then?.Invoke(operation);
        });

    private protected static T Completes<T>(T operation, Action<T>? then = null) where T : MockAccountOperation =>
        Ends(operation, () =>
        {
            then?.Invoke(operation);
            operation.Complete();
        });

    private protected void SetTokens(string? access, string? refresh) => (WebServerConfig!.AccessToken, WebServerConfig.RefreshToken) = (access, refresh);

    static T Ends<T>(T operation, Action end) where T : MockAccountOperation
    {
        operation.State = AccountOperationState.Running;
        WebServiceCoroutineRunner.Delay(end);
        return operation;
    }

    static IEnumerator RunUntilExpires()
    {
        while (true)
            yield return null;
    }
}
