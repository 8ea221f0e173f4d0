namespace DezoStore;

// What the rest of the game can open.
partial class StoreFacade<T>
{
    public void OpenAndGotoParentalLock(string? context, Action? passAction, Action? failAction, Action? cancelAction) => Open<ParentalLockCoordinator>(context, gate =>
    {
        gate.PassAction = ClosesThenRuns(passAction);
        // Without a way on, the gate stays for another try.
        gate.FailAction = failAction is null ? null : ClosesThenRuns(failAction);
        gate.CancelAction = ClosesThenRuns(cancelAction);
    });

    public virtual void OpenAndGoToSocialShare(string? context, Action? closeAction, Action? successAction) => Open<SocialShareCoordinator>(context, sharing =>
        (sharing.CloseAction, sharing.SuccessAction) = (ClosesThenRuns(closeAction), ClosesThenRuns(successAction)));

    public void OpenAndGoToAppUpdate(string? context, Action? impressionAction, Action? exitAction, Action? closeAction, bool showActivityIndicator) => Open<AppUpdateCoordinator>(context, update =>
    {
        (update.ImpressionAction, update.ShowActivityIndicator) = (impressionAction, showActivityIndicator);
        (update.ExitAction, update.CloseAction) = (ClosesThenRuns(exitAction), ClosesThenRuns(closeAction));
    });

    public void OpenAndGoToAccountSignIn(string? context, Action? backAction, Action? completeAction, Action? createAccountAction) => Open<AccountSignInCoordinator>(context, signIn =>
    {
        (signIn.BackAction, signIn.CompleteAction) = (ClosesThenRuns(backAction), ClosesThenRuns(completeAction));
        signIn.CreateAccountAction = createAccountAction;
    });

    public void OpenAndGoToAccountCreation(string? context, Action? backAction, Action? completeAction, Action? skipAction, Action? signInAction) =>
        Open<AccountCreationCoordinator>(context, creation =>
    {
        (creation.BackAction, creation.CompleteAction) = (ClosesThenRuns(backAction), ClosesThenRuns(completeAction));
        creation.SignInAction = signInAction;
    });

    public void OpenAndGoToContactUs(string? context, Action? closeAction) => Open<AccountContactUsCoordinator>(context, contact => contact.CloseAction = ClosesThenRuns(closeAction));

    public void CloseIfNotBusy(Action? closeAction = null)
    {
        if (closeAction is null)
            CoordinatorRunner?.CloseIfNotBusy();
        else
            CoordinatorRunner?.CloseIfNotBusy(closeAction, animateLastView: false);
    }

    /// <summary>Makes the action of a page that is done with: the layer closes, and then the game's own action runs.</summary>
    Action ClosesThenRuns(Action? action) => () => CoordinatorRunner?.CloseIfNotBusy(action, animateLastView: false);

    void Open<TFlow>(string? context, Action<TFlow> prepare) where TFlow : Coordinator
    {
        if (CoordinatorRunner is not { IsBusyOrOpen: false } runner || StoreFactory is not { } factory)
            return;
        TFlow flow = factory.CreateCoordinator<TFlow>(context);
        prepare(flow);
        runner.RunNext(flow);
    }
}
