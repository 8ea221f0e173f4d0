using System.Collections;

namespace DezoStore;

/// <summary>Goes on with an account that somebody began to make and didn't finish. Where there is none, nothing opens.</summary>
public class AccountCompleteCreationCoordinator : AccountCoordinator
{
    const string CreationContext = "Complete Creation";

    /// <summary>Called before the form opens.</summary>
    public Action? ImpressionAction { get; set; }

    /// <summary>Called when there is no unfinished account to go on with.</summary>
    public Action? ExitAction { get; set; }

    // Where the form leads.
    public Action? BackAction { get; set; }
    public Action? SkipAction { get; set; }
    public Action? CompleteAction { get; set; }

    protected override IEnumerator RunImpl()
    {
        CheckAccountCreationProgress();
        yield break;
    }

    protected void CheckAccountCreationProgress()
    {
        if (Account is { IsAccountCreationInProgress: true, IsUserSignedIn: false })
        {
            OnAccountCreationInProgress();
            return;
        }
        Account?.IsAccountCreationInProgress = false;
        OnAccountCreationNotInProgress();
    }

    protected virtual void OnAccountCreationInProgress()
    {
        ImpressionAction?.Invoke();
        RunNext(CreateCoordinator<AccountCreationCoordinator>(CreationContext, creation =>
        {
            creation.BackAction = BackAction;
            creation.SkipAction = SkipAction;
            creation.CompleteAction = CompleteAction;
        }));
    }

    protected virtual void OnAccountCreationNotInProgress() => ExitAction?.Invoke();
}
