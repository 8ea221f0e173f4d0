using System.Collections;

namespace DezoStore;

/// <summary>How the game begins the first time: a parent with an account can sign in, and everybody else just starts.</summary>
public class AccountGetStartedCoordinator : GettingStartedCoordinator
{
    // Names by which the statistics know what the parent has chosen, and from where a gate or another flow was opened.
    public const string SignInContext = "Sign In";
    public const string GetStartedContext = "Get Started";
    public const string MigrationContext = "Migration";
    public const string CreateAccountContext = "Create Account";

    public static bool EnableAccountMigration => StorePrefs.Instance.Account.EnableAccountMigration;

    protected override IEnumerator RunImpl()
    {
        RunGetStarted();
        yield break;
    }

    protected virtual void RunGetStarted() => OpenView(CreateGetStartedView(
        signInAction: () =>
        {
            TrackResult(SignInContext);
            OnSignIn();
        },
        getStartedAction: () =>
        {
            TrackResult(GetStartedContext);
            OnGetStarted();
        }));

    protected virtual IViewLoader? CreateGetStartedView(Action signInAction, Action getStartedAction) =>
        CreateViewLoader<AccountGettingStartedView>(view => (view.SignInAction, view.GetStartedAction) = (signInAction, getStartedAction));

    protected virtual void OnSignIn() => RunParentalLock(SignInContext, RunSignIn, null, RunGetStarted);
    protected virtual void OnGetStarted() => RunParentalLock(GetStartedContext, OnComplete, null, RunGetStarted);

    protected virtual void RunSignIn() => RunNext(CreateAccountSignInCoordinator(GetStartedContext, OnSignInBack, OnSignInComplete));

    protected virtual void OnSignInBack() => RunGetStarted();

    /// <summary>Has an old account updated or a new one made, for an edition that wants everybody to have one.</summary>
    protected virtual void RunMigrationOrAccountCreation()
    {
        if (EnableAccountMigration)
        {
            TrackResult(MigrationContext);
            RunNext(CreateAccountMigrationCoordinator(false, OnAccountMigrationSkip, OnAccountMigrationClose, OnAccountMigrationComplete));
        }
        else
        {
            TrackResult(CreateAccountContext);
            RunNext(CreateAccountCreationCoordinator(GetStartedContext, OnAccountCreationClose, OnAccountCreationSkip, OnAccountCreationComplete));
        }
    }

    protected virtual AccountMigrationCoordinator? CreateAccountMigrationCoordinator(bool showActivityIndicator, Action? skipAction, Action? closeAction, Action? completeAction) =>
        CreateCoordinator<AccountMigrationCoordinator>(null, migration =>
    {
        migration.ShowActivityIndicator = showActivityIndicator;
        migration.SkipAction = skipAction;
        migration.CloseAction = closeAction;
        migration.CompleteAction = completeAction;
    });

    protected virtual AccountCreationCoordinator? CreateAccountCreationCoordinator(string context, Action? closeAction, Action? skipAction, Action? completeAction) =>
        CreateCoordinator<AccountCreationCoordinator>(context, creation =>
        {
            creation.CloseAction = closeAction;
            creation.SkipAction = skipAction;
            creation.CompleteAction = completeAction;
        });

    protected virtual void OnAccountMigrationSkip() => OnComplete();
    protected virtual void OnAccountMigrationClose() => OnComplete();
    protected virtual void OnAccountMigrationComplete() => OnComplete();
    protected virtual void OnAccountCreationClose() => OnComplete();
    protected virtual void OnAccountCreationSkip() => OnComplete();
    protected virtual void OnAccountCreationComplete() => OnComplete();
}
