/*
 * Runs the contact form from opening to closing and sends what parents write. RunImpl opens the
 * view, whose send event leads to RunContactUsOperation. That checks address and notes, sends the
 * message, and opens either the thanks or an error. Every reopening goes through RunContactUsForm,
 * which hands the typed values to a new view, so nothing typed has to be kept here. The two fields
 * remember only the last success, for the statistics sent on closing.
 */
using System.Collections;
using static DezoStore.AccountContactUsForm;

namespace DezoStore;

/// <summary>Lets parents write to the support. After whatever goes wrong, the form comes back with all that they had written.</summary>
public class AccountContactUsCoordinator : AccountCoordinator
{
    /// <summary>
    /// Set once a request completes and not reset afterwards. Close reads it to tell a sent message
    /// from an abandoned form.
    /// </summary>
    bool m_WasFormSubmitted;
    /// <summary>
    /// Means something only while m_WasFormSubmitted is true. Close reports "None" otherwise.
    /// </summary>
    IssueType m_LastSubmittedIssueType;

    /// <summary>The page with which the flow opens.</summary>
    public ForceOpenView ForceOpenView { get; set; }

    /// <summary>The subject that is already chosen when the flow opens with the form or with the thanks.</summary>
    public IssueType ForceOpenIssueType { get; set; }

    public Action? CloseAction { get; set; }

    protected override IEnumerator RunImpl()
    {
        // Only a signed-in user's address is filled in. Name and notes start empty.
        RunContactUsForm(ForceOpenView, ForceOpenIssueType, Account is { IsUserSignedIn: true } account ? account.UserEmailAddress : null, null, null);
        yield break;
    }

    /// <summary>
    /// Back and close both end in Close, so leaving is reported in the same way whichever button
    /// was used.
    /// </summary>
    protected void RunContactUsForm(ForceOpenView forceOpenView, IssueType issueType, string? senderEmail, string? senderName, string? notes) =>
        OpenView(CreateContactUsForm(Close, Close, OnSendEmail, forceOpenView, issueType, senderEmail, senderName, notes));

    protected virtual IViewLoader? CreateContactUsForm(
        Action closeAction, Action backAction, AccountContactUsView.SendContactUsEmail sendEmailEvent,
        ForceOpenView forceOpenView, IssueType issueType, string? senderEmail, string? senderName, string? notes)
    {
        return CreateViewLoader<AccountContactUsView>(view =>
        {
            (view.CloseAction, view.BackAction) = (closeAction, backAction);
            // SendEmailEvent is an event, so the handler is added, not assigned. The view drops
            // its handlers when it is destroyed.
            view.SendEmailEvent += sendEmailEvent;
            (view.ForceOpenTo, view.ForceOpenToIssueType) = (forceOpenView, issueType);
            // A form that comes back after an error leads where it led before.
            view.HasSubjectsBehindForm = ForceOpenView == ForceOpenView.None;
            view.PrefilledSenderEmail = senderEmail;
            view.PrefilledSenderName = senderName;
            view.PrefilledNotes = notes;
        });
    }

    protected void RunContactUsOperation(IssueType issueType, string senderName, string senderEmail, string notes) =>
        RunNext(RunContactUsOperationImpl(issueType, senderName, senderEmail, notes));

    /// <summary>
    /// Checks run from the address to the notes, and the first that fails ends the attempt. With
    /// both fields empty, only the missing address is reported. The name isn't checked and may be
    /// empty.
    /// </summary>
    IEnumerator RunContactUsOperationImpl(IssueType issueType, string senderName, string senderEmail, string notes)
    {
        if (!StoreHelpers.IsValidEmailAddress(senderEmail))
        {
            OnContactUsInvalidEmailError(issueType, senderName, senderEmail, notes);
            yield break;
        }
        if (string.IsNullOrEmpty(notes))
        {
            OnContactUsInvalidNotesError(issueType, senderName, senderEmail, notes);
            yield break;
        }
        // The service takes the address before the name, while the methods here take the name
        // first. Both are strings, so a mix-up would still compile.
        yield return Send(
            account => account.AccountContactUs(senderEmail, issueType.ToString(), senderName, notes),
            offline: () =>
            {
                // An offline bug report is tracked as Action "ErrorScreen", Type "ReportBug",
                // Error "No Internet".
                TrackResult("ErrorScreen", issueType.ToString(), ("Error", "No Internet"));
                OnContactUsNoInternetError(issueType, senderName, senderEmail, notes);
            },
            ended: request =>
            {
                // Any state but Complete counts as trouble connecting and offers another try.
                if (request.State == AccountOperationState.Complete)
                {
                    (m_WasFormSubmitted, m_LastSubmittedIssueType) = (true, issueType);
                    OnContactUsSuccess(issueType, senderName, senderEmail, notes);
                    return;
                }
                TrackResult("ErrorScreen", issueType.ToString(), Describe(request));
                OnContactUsTroubleConnectingError(issueType, senderName, senderEmail, notes);
            });
    }

    protected virtual void OnClose() => CloseAction?.Invoke();

    protected virtual void OnSendEmail(IssueType issueType, string senderName, string senderEmail, string notes) => RunContactUsOperation(issueType, senderName, senderEmail, notes);

    /// <summary>
    /// Opens a new view on its thanks. The subject is passed on because it decides which thanks are
    /// shown. The nulls keep the sent text out of the new view.
    /// </summary>
    protected virtual void OnContactUsSuccess(IssueType issueType, string senderName, string senderEmail, string notes) => RunContactUsForm(ForceOpenView.Result, issueType, null, null, null);

    /// <summary>
    /// Tells an empty address from a malformed one. It opens as an overlay and, unlike the
    /// connection errors, sends no statistics.
    /// </summary>
    protected virtual void OnContactUsInvalidEmailError(IssueType issueType, string senderName, string senderEmail, string notes)
    {
        if (string.IsNullOrEmpty(senderEmail))
            OpenErrorAsOverlay<ErrorAccountMissingEmailView>();
        else
            OpenErrorAsOverlay<ErrorAccountInvalidEmailView>();
    }

    protected virtual void OnContactUsInvalidNotesError(IssueType issueType, string senderName, string senderEmail, string notes)
    {
        // Only a general question is called a question. All other subjects ask for a description.
        if (issueType == IssueType.GeneralQuestion)
            OpenErrorAsOverlay<ErrorContactUsMissingQuestionView>();
        else
            OpenErrorAsOverlay<ErrorContactUsMissingDescriptionView>();
    }

    protected virtual void OnContactUsNoInternetError(IssueType issueType, string senderName, string senderEmail, string notes) =>
        OfferRetry<ErrorNoInternetRetryView>(issueType, senderName, senderEmail, notes);

    protected virtual void OnContactUsTroubleConnectingError(IssueType issueType, string senderName, string senderEmail, string notes) =>
        OfferRetry<ErrorTroubleConnectingView>(issueType, senderName, senderEmail, notes);

    /// <summary>
    /// Leaving the error brings the form back with the same subject and texts. The primary action
    /// sends the same values again, and they pass through the checks once more.
    /// </summary>
    void OfferRetry<T>(IssueType issueType, string senderName, string senderEmail, string notes) where T : ActionView => OpenError<T>(
        leave: () => RunContactUsForm(ForceOpenView.Form, issueType, senderEmail, senderName, notes),
        primaryAction: () => RunContactUsOperation(issueType, senderName, senderEmail, notes));

    /// <summary>
    /// After a sent bug report this tracks "Submitted" with "ReportBug", and without any success
    /// "Incomplete" with "None". Tracking comes before OnClose, which hands control to the owner of
    /// the flow.
    /// </summary>
    void Close()
    {
        TrackResult(m_WasFormSubmitted ? "Submitted" : "Incomplete", m_WasFormSubmitted ? m_LastSubmittedIssueType.ToString() : "None");
        OnClose();
    }

    static void TrackResult(string action, string type, params ReadOnlySpan<(string Key, object? Value)> more) =>
        Track(StoreAnalytics.Event_AccountContactUsResult, [("Action", action), ("Type", type), .. more]);
}
