using System.Collections;

namespace DezoStore;

/// <summary>How the game begins for parents who are thought to have an account: they sign in, or leave it for now.</summary>
public class AccountKnownUserGetStartedCoordinator : GettingStartedCoordinator
{
    public const string KnownUserGetStartedContext = "Get Started - Known User";
    public const string KnownUserSignInContext = "Sign In - Known User";
    public const string KnownUserSkipContext = "Skip - Known User";

    protected override IEnumerator RunImpl()
    {
        RunKnownUserGetStarted();
        yield break;
    }

    protected virtual void RunKnownUserGetStarted() => OpenView(CreateKnownUserGetStartedView(
        signInAction: () =>
        {
            TrackResult(KnownUserSignInContext);
            OnSignIn();
        },
        skipForNowAction: () =>
        {
            TrackResult(KnownUserSkipContext);
            OnSkip();
        }));

    protected virtual IViewLoader? CreateKnownUserGetStartedView(Action signInAction, Action skipForNowAction) =>
        CreateViewLoader<AccountKnownUserGettingStartedView>(view => (view.GetStartedAction, view.SignInAction) = (signInAction, skipForNowAction));

    protected virtual void OnSignIn() => RunParentalLock(KnownUserSignInContext, RunSignIn, null, RunKnownUserGetStarted);
    protected virtual void OnSkip() => RunParentalLock(KnownUserSkipContext, OnComplete, null, RunKnownUserGetStarted);

    protected virtual void RunSignIn() => RunNext(CreateAccountSignInCoordinator(KnownUserGetStartedContext, OnSignInBack, OnSignInComplete));

    protected virtual void OnSignInBack() => RunKnownUserGetStarted();
}
