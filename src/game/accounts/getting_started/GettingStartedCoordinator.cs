namespace DezoStore;

/// <summary>How the game begins, for parents who may have an account: whoever signs in, or doesn't want to, isn't asked again.</summary>
public abstract class GettingStartedCoordinator : AccountCoordinator
{
    public Action? CompleteAction { get; set; }

    protected virtual AccountSignInCoordinator? CreateAccountSignInCoordinator(string context, Action? backAction, Action? completeAction) =>
        CreateCoordinator<AccountSignInCoordinator>(context, signIn => (signIn.BackAction, signIn.CompleteAction) = (backAction, completeAction));

    protected virtual void OnSignInComplete() => OnComplete();

    protected virtual void OnComplete()
    {
        Account?.ShouldDisplayGetStarted = false;
        CompleteAction?.Invoke();
    }

    protected virtual void TrackResult(string action) => Track(StoreAnalytics.Event_AccountGetStartedResult, ("AccountStatus", AccountStatus), ("Action", action));
}
