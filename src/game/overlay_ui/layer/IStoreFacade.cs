namespace DezoStore;

/// <summary>
/// The layer over the scenes, as the rest of the game sees it. What opens a page does nothing while another one is open or on its way, and
/// then none of its actions runs.
/// </summary>
public interface IStoreFacade
{
    IStoreModel? StoreModel { get; }

    /// <summary>Whether nothing is open and nothing runs.</summary>
    bool IsReady { get; }

    /// <summary>Opens the gate that only grown-ups can pass.</summary>
    void OpenAndGotoParentalLock(string? context, Action? passAction, Action? failAction, Action? cancelAction);

    /// <summary>Asks parents to tell their friends.</summary>
    void OpenAndGoToSocialShare(string? context, Action? closeAction, Action? successAction);

    /// <summary>Tells of a newer version, if there is one that parents don't know of yet.</summary>
    /// <param name="impressionAction">Called when parents are about to be told.</param>
    /// <param name="exitAction">Called when there is nothing to tell.</param>
    void OpenAndGoToAppUpdate(string? context, Action? impressionAction, Action? exitAction, Action? closeAction, bool showActivityIndicator);

    /// <param name="createAccountAction">Without it, the form leads to a new account by itself. Whoever sets it closes the form.</param>
    void OpenAndGoToAccountSignIn(string? context, Action? backAction, Action? completeAction, Action? createAccountAction);

    /// <param name="skipAction">Never runs: whoever can go back isn't asked to go on without an account.</param>
    /// <param name="signInAction">Without it, the form leads to signing in by itself. Whoever sets it closes the form.</param>
    void OpenAndGoToAccountCreation(string? context, Action? backAction, Action? completeAction, Action? skipAction, Action? signInAction);

    /// <summary>Lets parents write to the support.</summary>
    void OpenAndGoToContactUs(string? context, Action? closeAction);

    /// <summary>Closes the page on top, and runs the action when that is done.</summary>
    void CloseIfNotBusy(Action? closeAction = null);
}
