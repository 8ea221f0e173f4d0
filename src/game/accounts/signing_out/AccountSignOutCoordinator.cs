using System.Collections;

namespace DezoStore;

/// <summary>Signs out, whatever the service answers.</summary>
public class AccountSignOutCoordinator : AccountCoordinator
{
    /// <summary>Called when nobody is signed in any more. The activity indicator is still open.</summary>
    public Action? CompleteAction { get; set; }

    protected override IEnumerator RunImpl()
    {
        yield return CoordinatorRunner?.RunAsCoroutine(RunSignOutImpl());
    }

    protected void RunSignOut() => RunNext(RunSignOutImpl());

    protected virtual void OnComplete() => CompleteAction?.Invoke();

    protected override IViewLoader? CreateActivityIndicator() => CreateViewLoader<ActivityIndicatorSigningOutView>();

    /// <summary>Signs out, also without a network: the tokens on this device go in any case.</summary>
    IEnumerator RunSignOutImpl()
    {
        yield return OpenViewAsCoroutine(CreateActivityIndicator());
        if (Account?.AccountSignOut() is { } request)
        {
            yield return request;
            // Somebody whom the service doesn't know any more is signed out, too.
            if (request.State == AccountOperationState.Complete || request.Error == AccountOperationError.AuthorizationFailed)
                Track(StoreAnalytics.Event_AccountSignOutResult, ("Action", "Success"));
            else
                Track(StoreAnalytics.Event_AccountSignOutResult, [("Action", "Error"), .. Describe(request)]);
        }
        OnComplete();
    }
}
