using System.Collections;

namespace DezoStore;

// How a flow sends a request, and what it says when that fails.
partial class AccountCoordinator
{
    int m_TroubleConnectingErrorsCount;

    /// <summary>Makes the page that is seen while the flow waits. Without one, the page before stays.</summary>
    protected virtual IViewLoader? CreateActivityIndicator() => CreateViewLoader<ActivityIndicatorConnectingView>();

    /// <summary>Shows that the flow waits, and sends the request if there is a network. Then one of the two actions leads on.</summary>
    protected IEnumerator Send<T>(Func<IAccountModel, T> request, Action offline, Action<T> ended) where T : IAccountOperation
    {
        yield return OpenViewAsCoroutine(CreateActivityIndicator());
        if (StoreModel is not { } model)
            yield break;
        IInternetReachabilityOperation network = model.CheckInternetReachability();
        yield return network;
        if (!network.IsReachable)
        {
            offline();
            yield break;
        }
        T operation = request(model.Account);
        yield return operation;
        ended(operation);
    }

    /// <summary>
    /// Counts one more connection that has failed. True when that reaches the limit; then counting begins anew. Below 1 there is no limit.
    /// </summary>
    protected bool CountTroubleConnecting(int limit)
    {
        m_TroubleConnectingErrorsCount++;
        if (limit <= 0 || m_TroubleConnectingErrorsCount < limit)
            return false;
        m_TroubleConnectingErrorsCount = 0;
        return true;
    }

    /// <summary>What the statistics learn of a request that has failed.</summary>
    /// <param name="requestError">Why the service has refused the request, if that is known.</param>
    protected static (string Key, object? Value)[] Describe(IAccountOperation request, Enum? requestError = null)
    {
        (string, object?)[] answer = [("Request Error Url", request.RequestUrl), ("Request Error Code", request.RequestResponseCode), ("Request Result", request.RequestResult)];
        (string, object?) error = ("Error", request.Error.ToString());
        return requestError is null ? [error, .. answer] : [error, ("Request Error", requestError.ToString()), .. answer];
    }

    /// <summary>Opens an error over the form, which stays as it was filled in.</summary>
    protected void OpenErrorAsOverlay<T>() where T : ActionView =>
        OpenView(CreateViewLoader<T>(error => error.BackAction = error.CloseAction = () => CoordinatorRunner?.CloseIfNotBusy()), keepPrevious: true);

    /// <summary>Opens an error in place of the page on top.</summary>
    /// <param name="leave">Where both the back button and the close button lead, usually to the form.</param>
    protected void OpenError<T>(Action leave, Action? primaryAction = null, Action<T>? prepare = null) where T : ActionView => OpenView(CreateViewLoader<T>(error =>
    {
        error.BackAction = error.CloseAction = leave;
        error.PrimaryAction = primaryAction;
        prepare?.Invoke(error);
    }));
}
