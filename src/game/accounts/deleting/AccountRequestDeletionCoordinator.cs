using System.Collections;
using static DezoStore.AccountContactUsForm;

namespace DezoStore;

/// <summary>Lets parents ask the support to delete their account. Nothing changes on the device.</summary>
public class AccountRequestDeletionCoordinator : AccountCoordinator
{
    /// <summary>What the support gets to read when the parent has written no notes.</summary>
    const string NoNotes = "No notes provided.";

    public Action? CloseAction { get; set; }
    public string? PrefilledEmail { get; set; }

    protected override IEnumerator RunImpl()
    {
        RunRequestAccountDeletion();
        yield break;
    }

    protected void RunRequestAccountDeletion() => RunNext(RunRequestAccountDeletionImpl());

    protected void OnSendEmail(string name, string email, string notes) => RunNext(RunVerifyRequestDetailsImpl(name, email, notes));

    protected void OnRunAccountRequestDeletionOperation(IssueType issueType, string name, string email, string notes) =>
        RunNext(RunAccountRequestDeletionOperationImpl(issueType, name, email, notes));

    IEnumerator RunRequestAccountDeletionImpl()
    {
        yield return OpenViewAsCoroutine(CreateActivityIndicator());
        yield return OpenViewAsCoroutine(CreateAccountRequestDeletionView());
    }

    IEnumerator RunVerifyRequestDetailsImpl(string name, string email, string notes)
    {
        if (string.IsNullOrEmpty(email))
            yield return OpenViewAsCoroutine(CreateMissingEmailErrorView(), keepPrevious: true);
        else if (!StoreHelpers.IsValidEmailAddress(email))
            yield return OpenViewAsCoroutine(CreateInvalidEmailErrorView(), keepPrevious: true);
        else
            yield return RunAccountRequestDeletionOperationImpl(IssueType.AccountDeletion, name, email, notes);
    }

    IEnumerator RunAccountRequestDeletionOperationImpl(IssueType issueType, string name, string email, string notes)
    {
        IViewLoader? outcome = null;
        yield return Send(
            account => account.AccountContactUs(email, issueType.ToString(), name, string.IsNullOrEmpty(notes) ? NoNotes : notes),
            offline: () =>
            {
                TrackError(issueType, ("Error", "No Internet"));
                outcome = CreateNoInternetError(issueType, name, email, notes);
            },
            ended: request =>
            {
                if (request.State == AccountOperationState.Complete)
                {
                    outcome = CreateAccountRequestDeletionCompleteView();
                    if (outcome is null)
                        CloseAction?.Invoke();
                    return;
                }
                TrackError(issueType, Describe(request));
                outcome = CreateTroubleConnectingError(issueType, name, email, notes);
            });
        yield return OpenViewAsCoroutine(outcome);
    }

    protected override IViewLoader? CreateActivityIndicator() => CreateViewLoader<ActivityIndicatorView>();
    protected virtual IViewLoader? CreateInvalidEmailErrorView() => CreateViewLoader<ErrorAccountInvalidEmailView>(CloseOnlyThis);
    protected virtual IViewLoader? CreateMissingEmailErrorView() => CreateViewLoader<ErrorAccountMissingEmailView>(CloseOnlyThis);

    protected virtual IViewLoader? CreateAccountRequestDeletionView() =>
        CreateViewLoader<AccountRequestDeletionView>(form =>
        {
            form.CloseAction = CloseAction;
            form.SendAction = OnSendEmail;
            form.PrefilledEmail = PrefilledEmail;
        });

    protected virtual IViewLoader? CreateNoInternetError(IssueType issueType, string name, string email, string notes) =>
        CreateViewLoader<ErrorNoInternetRetryView>(error => OfferRetry(error, issueType, name, email, notes));

    protected virtual IViewLoader? CreateTroubleConnectingError(IssueType issueType, string name, string email, string notes) =>
        CreateViewLoader<ErrorTroubleConnectingView>(error => OfferRetry(error, issueType, name, email, notes));

    protected virtual IViewLoader? CreateAccountRequestDeletionCompleteView() => CreateViewLoader<AccountRequestDeletionCompleteView>(end => end.CloseAction = CloseAction);

    void CloseOnlyThis(ActionView error) => error.CloseAction = () => CoordinatorRunner?.CloseIfNotBusy();

    void OfferRetry(ActionView error, IssueType issueType, string name, string email, string notes)
    {
        error.CloseAction = CloseAction;
        error.PrimaryAction = () => OnRunAccountRequestDeletionOperation(issueType, name, email, notes);
    }

    static void TrackError(IssueType issueType, params ReadOnlySpan<(string Key, object? Value)> error) =>
        Track(StoreAnalytics.Event_AccountContactUsResult, [("Action", "ErrorScreen"), ("Type", issueType.ToString()), .. error]);
}
