using System.Collections;
using static DezoStore.AccountContactUsForm;

namespace DezoStore;

// What becomes of a filled-in form.
partial class AccountSignInCoordinator
{
    /// <summary>Signs in with what was typed last, also when the form has gone since.</summary>
    protected void RunSignInOperation() => RunNext(RunSignInOperationImpl(EmailAddress, Password));

    IEnumerator RunSignInOperationImpl(string emailAddress, string password)
    {
        if (string.IsNullOrEmpty(emailAddress))
            OnEmailAddressMissingOverlayError();
        else if (!StoreHelpers.IsValidEmailAddress(emailAddress))
            OnEmailAddressNotValidOverlayError();
        else if (string.IsNullOrEmpty(password))
            OnPasswordMissingOverlayError();
        else
            yield return Send(account => account.AccountSignIn(emailAddress, password), OnOffline, request => OnEnded(request, emailAddress));
    }

    void OnOffline()
    {
        Track(StoreAnalytics.Event_AccountSignInResult, ("Context", Context), ("Action", "ErrorScreen"), ("Error", "No Internet"));
        OnNoInternetError();
    }

    void OnEnded(IAccountSignInOperation request, string emailAddress)
    {
        if (request.State == AccountOperationState.Complete)
        {
            Account?.IsAccountCreationInProgress = false;
            Account?.UserEmailAddress = emailAddress;
            Track(StoreAnalytics.Event_AccountSignInResult, ("Context", Context), ("Action", "Success"));
            OnSuccess();
            return;
        }
        Track(StoreAnalytics.Event_AccountSignInResult, [("Context", Context), ("Action", "ErrorScreen"), .. Describe(request, request.RequestError)]);
        switch (request.Error, request.RequestError)
        {
            case (AccountOperationError.RequestError, AccountSignInOperationError.WrongInformation):
                OnWrongPasswordError();
                break;
            case (AccountOperationError.RequestError, AccountSignInOperationError.InputValidationError) when !string.IsNullOrEmpty(request.ErrorResponseText):
                OnCustomServerError(request.ErrorResponseText);
                break;
            default:
                TroubleConnecting();
                break;
        }
    }

    void TroubleConnecting()
    {
        if (CountTroubleConnecting(MaxSignInTroubleConnectingErrorsCount))
            OnReachedMaxTroubleConnectingErrors();
        else
            OnTroubleConnectingError();
    }

    protected virtual void OnSuccess() => CompleteAction?.Invoke();

    protected virtual void OnEmailAddressMissingOverlayError() => OpenErrorAsOverlay<ErrorAccountMissingEmailView>();
    protected virtual void OnEmailAddressNotValidOverlayError() => OpenErrorAsOverlay<ErrorAccountInvalidEmailView>();
    protected virtual void OnPasswordMissingOverlayError() => OpenErrorAsOverlay<ErrorAccountSignInMissingPasswordView>();

    protected virtual void OnNoInternetError() => OpenError<ErrorNoInternetRetryView>(RunSignInForm, RunSignInOperation);
    protected virtual void OnTroubleConnectingError() => OpenError<ErrorTroubleConnectingView>(RunSignInForm, RunSignInOperation);
    protected virtual void OnWrongPasswordError() => OpenError<ErrorAccountWrongCredentialsView>(RunSignInForm);
    protected virtual void OnCustomServerError(string errorMessageText) => OpenError<WebErrorView>(RunSignInForm, prepare: error => error.ErrorMessageText = errorMessageText);

    protected virtual void OnReachedMaxTroubleConnectingErrors() => OpenView(CreateContactUsPopupViewLoader(RunSignInForm, OnContactUs));

    protected virtual IViewLoader? CreateContactUsPopupViewLoader(Action? closeAction, Action? contactUsAction) =>
        CreateViewLoader<ErrorContactUsView>(offer => (offer.CloseAction, offer.PrimaryAction) = (closeAction, contactUsAction));

    protected virtual void OnContactUs() => RunNext(CreateContactUsCoordinator(RunSignInForm, ForceOpenView.Form, IssueType.AccountOrSubscription));

    protected virtual AccountContactUsCoordinator? CreateContactUsCoordinator(Action? closeAction, ForceOpenView forceOpenView, IssueType issueType) =>
        CreateCoordinator<AccountContactUsCoordinator>(null, contact =>
        {
            contact.CloseAction = closeAction;
            contact.ForceOpenView = forceOpenView;
            contact.ForceOpenIssueType = issueType;
        });
}
