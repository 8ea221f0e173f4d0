/*
 * Takes a filled-in form from its checks through the request to success, error or skipping.
 * RunAccountCreationOperation reads the typed values, and the first failed check opens its error
 * instead of sending. OnEnded sorts the service's answers, and TroubleConnecting decides when
 * going on without an account is offered. Most errors lead back to RunAccountCreationForm or send
 * again, so EmailAddress, Password and IsPolicyAndTermsChecked must outlast the form.
 */
using System.Collections;

namespace DezoStore;

// What becomes of a filled-in form.
partial class AccountCreationCoordinator
{
    /// <summary>Asks the service for an account with what was typed last, also when the form has gone since.</summary>
    protected void RunAccountCreationOperation() => RunNext(RunAccountCreationOperationImpl(EmailAddress, Password, IsPolicyAndTermsChecked));

    /// <summary>
    /// Works on the values handed over at the start, so the address stored on success is the one
    /// that was sent, whatever is typed meanwhile.
    /// </summary>
    IEnumerator RunAccountCreationOperationImpl(string emailAddress, string password, bool isPolicyAndTermsOfUseChecked)
    {
        // The order decides which error is seen, one per attempt. With an empty password and no
        // consent, only the password is asked for. Consent comes last because agreeing sends the
        // request straight away.
        if (string.IsNullOrEmpty(emailAddress))
            OnEmailAddressMissingError();
        else if (!StoreHelpers.IsValidEmailAddress(emailAddress))
            OnEmailAddressNotValidError();
        else if (string.IsNullOrEmpty(password))
            OnPasswordMissingError();
        else if (!isPolicyAndTermsOfUseChecked)
            OnPolicyAndTermsOfUseError();
        else
            yield return Send(account => account.AccountCreation(emailAddress, password), OnOffline, request => OnEnded(request, emailAddress));
    }

    void OnOffline()
    {
        TrackResult("ErrorScreen", ("Error", "No Internet"));
        OnNoInternetError();
    }

    void OnEnded(IAccountCreationOperation request, string emailAddress)
    {
        if (request.State == AccountOperationState.Complete)
        {
            // The account is brought up to date before OnSuccess, because CompleteAction may go on
            // to read it. With the mark cleared, AccountCompleteCreationCoordinator won't take
            // this account for an unfinished one.
            Account?.IsAccountCreationInProgress = false;
            Account?.UserEmailAddress = emailAddress;
            TrackResult("Success");
            OnSuccess();
            return;
        }
        TrackResult("ErrorScreen", Describe(request, request.RequestError));
        // The second code counts only where the first is RequestError. Any other pair is treated
        // as trouble connecting.
        switch (request.Error, request.RequestError)
        {
            case (AccountOperationError.RequestError, AccountCreationOperationError.EmailAlreadyExists):
                OnAccountAlreadyExistError(emailAddress);
                break;
            // Needs a text to show. An InputValidationError with an empty response falls through
            // to the default.
            case (AccountOperationError.RequestError, AccountCreationOperationError.InputValidationError) when !string.IsNullOrEmpty(request.ErrorResponseText):
                OnCustomServerError(request.ErrorResponseText);
                break;
            default:
                TroubleConnecting();
                break;
        }
    }

    /// <summary>Says that connecting has failed. After too many failures, it offers to go on without an account, but only to a parent who can't go back.</summary>
    void TroubleConnecting()
    {
        // BackAction is tested first, so where parents can go back, CountTroubleConnecting isn't
        // called at all.
        if (BackAction is null && CountTroubleConnecting(MaxCreationTroubleConnectingErrorsCount))
            OnReachedMaxTroubleConnectingErrors();
        else
            OnTroubleConnectingError();
    }

    void SkipCreation()
    {
        TrackResult("Skip");
        if (Account is { } account)
        {
            account.AccountCreationSkippedCount++;
            // A maximum of 0 or less means no limit. With 3, the first two skips leave the
            // creation in progress and the third ends it, so it isn't taken up again later.
            if (MaxAccountCreationSkippedCount > 0 && account.AccountCreationSkippedCount >= MaxAccountCreationSkippedCount && account.IsAccountCreationInProgress)
                account.IsAccountCreationInProgress = false;
        }
        OnCreationSkip();
    }

    protected virtual void OnSuccess() => CompleteAction?.Invoke();
    protected virtual void OnCreationSkip() => SkipAction?.Invoke();

    protected virtual void OnEmailAddressMissingError() => OpenErrorAsOverlay<ErrorAccountMissingEmailView>();
    protected virtual void OnEmailAddressNotValidError() => OpenErrorAsOverlay<ErrorAccountInvalidEmailView>();
    protected virtual void OnPasswordMissingError() => OpenErrorAsOverlay<ErrorAccountCreationMissingPasswordView>();

    /// <summary>Asks for the missing consent to policy and terms. As soon as the parent agrees, the request goes out.</summary>
    protected virtual void OnPolicyAndTermsOfUseError()
    {
        // Keeps the form underneath, so closing the question returns to it. Agreeing closes the
        // question first and then runs Agree.
        OpenView(CreateErrorAccountPolicyAndTermsView(Close, Close, () => CoordinatorRunner?.CloseIfNotBusy(Agree, animateLastView: false)), keepPrevious: true);

        void Close() => CoordinatorRunner?.CloseIfNotBusy();

        void Agree()
        {
            // Must be set before the request is started, which reads it again. Otherwise the same
            // question would open once more.
            IsPolicyAndTermsChecked = true;
            RunAccountCreationOperation();
        }
    }

    protected virtual IViewLoader? CreateErrorAccountPolicyAndTermsView(Action? closeAction, Action? backAction, Action? primaryAction) => CreateViewLoader<ErrorAccountPolicyAndTermsView>(question =>
    {
        question.CloseAction = closeAction;
        question.BackAction = backAction;
        question.PrimaryAction = primaryAction;
        // Parents can read what they are asked to agree to.
        question.PrivacyAction = () => CoordinatorRunner?.CloseIfNotBusy(OnCreateAccountPrivacyPolicy, animateLastView: false);
        question.TermsAction = () => CoordinatorRunner?.CloseIfNotBusy(OnCreateAccountTermsOfUse, animateLastView: false);
    });

    protected virtual void OnNoInternetError() => OpenError<ErrorNoInternetRetryView>(RunAccountCreationForm, RunAccountCreationOperation);
    protected virtual void OnTroubleConnectingError() => OpenError<ErrorTroubleConnectingView>(RunAccountCreationForm, RunAccountCreationOperation);
    /// <summary>
    /// Offers no second try, only the way back to the form, where the input can be changed.
    /// </summary>
    protected virtual void OnCustomServerError(string errorText) => OpenError<WebErrorView>(RunAccountCreationForm, prepare: error => error.ErrorMessageText = errorText);

    /// <summary>
    /// Back and the primary button both return to the form. Only the second button skips, and
    /// SkipCreation counts that.
    /// </summary>
    protected virtual void OnReachedMaxTroubleConnectingErrors() => OpenView(CreateViewLoader<AccountTroubleConnectingFullscreenErrorView>(error =>
    {
        error.BackAction = RunAccountCreationForm;
        error.PrimaryAction = RunAccountCreationForm;
        error.SecondaryAction = SkipCreation;
    }));

    protected virtual void OnAccountAlreadyExistError(string emailAddress) => RunNext(CreateCoordinator<AccountAlreadyExistsCoordinator>(null, exists =>
    {
        exists.EmailAddress = emailAddress;
        exists.BackAction = RunAccountCreationForm;
        // SignInAction is looked up when the button is pressed. Without one, RunSignIn takes over.
        exists.SignInAction = () => (SignInAction ?? RunSignIn)();
    }));

    void TrackResult(string action, params ReadOnlySpan<(string Key, object? Value)> more) => Track(StoreAnalytics.Event_AccountCreationResult, [("Context", Context), ("Action", action), .. more]);
}
