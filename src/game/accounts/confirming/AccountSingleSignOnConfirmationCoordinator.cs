using System.Collections;

namespace DezoStore;

/// <summary>Asks whether to go on with an account that is known already. What the answer means is up to whoever has started it.</summary>
public class AccountSingleSignOnConfirmationCoordinator : AccountCoordinator
{
    public Action? BackAction { get; set; }
    public Action? ContinueAction { get; set; }
    public Action? DifferentAccountAction { get; set; }
    public string? AccountEmailAddress { get; set; }

    protected override IEnumerator RunImpl()
    {
        yield return OpenViewAsCoroutine(CreateAccountSingleSignOnConfirmationViewLoader(OnBack, OnContinue, OnDifferentAccount, AccountEmailAddress));
    }

    protected IViewLoader? CreateAccountSingleSignOnConfirmationViewLoader(Action backAction, Action continueAction, Action differentAccountAction, string? accountEmailAddress) =>
        CreateViewLoader<AccountSingleSignOnConfirmationView>(question =>
        {
            question.BackAction = backAction;
            question.PrimaryAction = continueAction;
            question.SecondaryAction = differentAccountAction;
            question.AccountEmail = accountEmailAddress;
        });

    protected void OnBack() => Answer("Back", BackAction);
    protected void OnContinue() => Answer("Continue", ContinueAction);
    protected void OnDifferentAccount() => Answer("Use Different Account", DifferentAccountAction);

    /// <summary>Tells the statistics what the parent has answered, and acts on it. Where an answer leads nowhere, nothing happens.</summary>
    static void Answer(string answer, Action? action)
    {
        if (action is null)
            return;
        Track(StoreAnalytics.Event_AccountSingleSignOnConfirmationResult, ("Action", answer));
        action();
    }
}
