using System.Collections;

namespace DezoStore;

/// <summary>The gate before all that is meant for grown-ups.</summary>
public class ParentalLockCoordinator : Coordinator
{
    static readonly PerSession<bool> s_HasPassedParentalLock = new();
    static readonly PerSession<Action?> s_ParentalLockPassedAction = new();

    /// <summary>Raised whenever somebody has been asked and has passed.</summary>
    public static event Action? ParentalLockPassedAction
    {
        add => s_ParentalLockPassedAction.Value += value;
        remove => s_ParentalLockPassedAction.Value -= value;
    }

    /// <summary>Whether somebody has passed the gate in this visit, and isn't asked again.</summary>
    public static bool HasPassedParentalLock { get => s_HasPassedParentalLock.Value; set => s_HasPassedParentalLock.Value = value; }

    /// <summary>Whether the gate also asks whoever has passed it before.</summary>
    public bool IsForced { get; set; }

    public Action? PassAction { get; set; }
    public Action? CancelAction { get; set; }

    /// <summary>Called after a wrong answer. The gate stays open for another try.</summary>
    public Action? FailAction { get; set; }

    protected override IEnumerator RunImpl()
    {
        if (HasPassedParentalLock && !IsForced)
        {
            OnParentalLockSkip();
            yield break;
        }
        if (StoreFactory?.CreateViewLoader<ParentalLockView>() is not { } loader || CoordinatorRunner is not { } runner)
            yield break;
        loader.OnViewDidLoadAction = view =>
        {
            view.PassAction = Pass;
            view.FailAction = OnParentalLockFail;
            view.CancelAction = () => Leave(OnParentalLockCancel);
            view.TimeoutAction = () => Leave(OnParentalLockTimeout);
        };
        runner.OpenView(loader, animated: true, keepPrevious: false);
    }

    protected virtual void OnParentalLockSkip() => OnParentalLockPass();
    protected virtual void OnParentalLockPass() => PassAction?.Invoke();
    protected virtual void OnParentalLockCancel() => CancelAction?.Invoke();
    protected virtual void OnParentalLockFail() => FailAction?.Invoke();

    /// <summary>Called when the gate has closed because nobody touched it any more. Whoever has gone away hasn't passed.</summary>
    protected virtual void OnParentalLockTimeout() => CancelAction?.Invoke();

    void Pass()
    {
        Track("Yes");
        HasPassedParentalLock = true;
        Log.GuardEach(s_ParentalLockPassedAction.Value, static handler => handler());
        OnParentalLockPass();
    }

    void Leave(Action way)
    {
        Track("No");
        way();
    }

    void Track(string status) =>
        StoreAnalytics.TrackEvent(StoreAnalytics.Event_ParentalLockResult, new Dictionary<string, object?> { ["Action"] = Context, ["Status"] = status });
}
