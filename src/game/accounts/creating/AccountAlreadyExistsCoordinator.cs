/*
 * Opens the page for an address that is already taken and passes the answer on. Each of the three
 * answers is wrapped by Telling, which tracks it and then calls the matching On method. Back and
 * sign in end in the owner's actions, while asking for help starts a contact flow of its own.
 */
using System.Collections;
using static DezoStore.AccountContactUsForm;

namespace DezoStore;

/// <summary>Tells parents that their address has an account already. They can sign in, ask for help, or go back to the form.</summary>
public class AccountAlreadyExistsCoordinator : AccountCoordinator
{
    public Action? BackAction { get; set; }
    public Action? SignInAction { get; set; }

    /// <summary>The address that has an account already.</summary>
    public string EmailAddress { get; set; } = "";

    protected override IEnumerator RunImpl()
    {
        RunAccountAlreadyExists();
        yield break;
    }

    /// <summary>
    /// Tracking is wrapped around the virtual methods, so a subclass that overrides one still has
    /// its answer counted.
    /// </summary>
    protected void RunAccountAlreadyExists() => OpenView(CreateAccountAlreadyExistsViewLoader(Telling("Back", OnBack), Telling("Sign In", OnSignIn), Telling("Contact Us", OnContactUs), EmailAddress));

    protected virtual IViewLoader? CreateAccountAlreadyExistsViewLoader(Action backAction, Action signInAction, Action contactUsAction, string emailAddress) =>
        CreateViewLoader<AccountAlreadyExistsView>(view =>
    {
        view.BackAction = backAction;
        view.PrimaryAction = signInAction;
        view.SecondaryAction = contactUsAction;
        view.AccountEmail = emailAddress;
    });

    protected virtual void OnBack() => BackAction?.Invoke();
    protected virtual void OnSignIn() => SignInAction?.Invoke();
    /// <summary>
    /// Closing the contact flow leaves through OnBack as well. It is passed without Telling, so no
    /// "Back" is tracked that nobody chose here.
    /// </summary>
    protected virtual void OnContactUs() => RunNext(CreateContactUsCoordinator(OnBack, ForceOpenView.Form, IssueType.AccountOrSubscription));

    protected virtual AccountContactUsCoordinator? CreateContactUsCoordinator(Action? closeAction, ForceOpenView forceOpenView, IssueType issueType) =>
        CreateCoordinator<AccountContactUsCoordinator>(null, contact =>
        {
            contact.CloseAction = closeAction;
            contact.ForceOpenView = forceOpenView;
            contact.ForceOpenIssueType = issueType;
        });

    /// <summary>
    /// Builds the handler without tracking anything yet. The event goes out when the button is
    /// pressed, and before the action, which may leave the page.
    /// </summary>
    static Action Telling(string choice, Action action) => () =>
    {
        Track(StoreAnalytics.Event_AccountAlreadyExistsResult, ("Action", choice));
        action();
    };
}
