using System.Collections;

namespace DezoStore;

/// <summary>
/// What the flows about accounts do again and again: lead from page to page, ask for a grown-up, send a request, and say what went
/// wrong. None opens by itself, and each leaves its last page open: whoever has started it closes that.
/// </summary>
public abstract partial class AccountCoordinator : Coordinator
{
    protected IAccountModel? Account => StoreModel?.Account;

    /// <summary>Whether somebody is signed in, in the words of the statistics.</summary>
    protected string AccountStatus => Account is { IsUserSignedIn: true } ? "Logged in" : "Logged Out";

    /// <param name="prepare">Tells the view what to show and where its buttons lead.</param>
    protected ViewLoader<T>? CreateViewLoader<T>(Action<T>? prepare = null) where T : View
    {
        ViewLoader<T>? loader = StoreFactory?.CreateViewLoader<T>();
        loader?.OnViewDidLoadAction = prepare;
        return loader;
    }

    /// <summary>Opens a page in place of the one on top, or over it.</summary>
    protected void OpenView(IViewLoader? view, bool keepPrevious = false)
    {
        if (view is not null)
            CoordinatorRunner?.OpenView(view, animated: true, keepPrevious);
    }

    /// <summary>Opens a page inside a flow's own routine, which goes on when the page is open.</summary>
    protected IEnumerator? OpenViewAsCoroutine(IViewLoader? view, bool keepPrevious = false) =>
        view is null ? null : CoordinatorRunner?.OpenViewAsCoroutine(view, animated: true, keepPrevious);

    protected T? CreateCoordinator<T>(string? context, Action<T> prepare) where T : Coordinator
    {
        T? flow = StoreFactory?.CreateCoordinator<T>(context);
        if (flow is not null)
            prepare(flow);
        return flow;
    }

    protected void RunNext(IEnumerator routine) => CoordinatorRunner?.RunNext(routine);

    protected void RunNext(Coordinator? flow)
    {
        if (flow is not null)
            CoordinatorRunner?.RunNext(flow);
    }

    /// <summary>Makes the gate for parents. Whoever has passed it in this visit isn't asked again.</summary>
    protected virtual ParentalLockCoordinator? CreateParentalLockCoordinator(string context, Action? passAction, Action? failAction, Action? cancelAction) =>
        CreateCoordinator<ParentalLockCoordinator>(context, gate =>
        {
            gate.PassAction = passAction;
            gate.FailAction = failAction;
            gate.CancelAction = cancelAction;
        });

    protected virtual void RunParentalLock(string context, Action? passAction, Action? failAction, Action? cancelAction) =>
        RunNext(CreateParentalLockCoordinator(context, passAction, failAction, cancelAction));

    /// <summary>Opens a page in the device's browser. The gate asks each time, also those who have passed it before.</summary>
    protected void OpenUrlAfterParentalLock(string? url, Action? passAction, Action? cancelAction)
    {
        ParentalLockCoordinator? gate = CreateParentalLockCoordinator("Outbound Link", Pass, null, cancelAction);
        gate?.IsForced = true;
        RunNext(gate);

        void Pass()
        {
            WebPages.OpenOrTell(url);
            passAction?.Invoke();
        }
    }

    protected static void Track(string eventName, params ReadOnlySpan<(string Key, object? Value)> info)
    {
        Dictionary<string, object?> properties = [];
        foreach ((string key, object? value) in info)
            properties[key] = value;
        StoreAnalytics.TrackEvent(eventName, properties);
    }
}
