using System.Collections;

namespace DezoStore;

/// <summary>Has a letter sent to parents who have forgotten their password.</summary>
public class AccountForgotPasswordCoordinator : AccountCoordinator
{
    public Action? BackAction { get; set; }

    /// <summary>
    /// The address that is known before anybody types one. With a good one the letter goes out at once, and the form isn't seen.
    /// </summary>
    public string PrefilledEmailAddress { get; set; } = "";

    /// <summary>The address to which the last letter was to go.</summary>
    public string EmailAddress { get; private set; } = "";

    protected override IEnumerator RunImpl()
    {
        if (StoreHelpers.IsValidEmailAddress(PrefilledEmailAddress))
            RunResetPassword(PrefilledEmailAddress);
        else
            RunForgotPasswordForm();
        yield break;
    }

    protected void RunForgotPasswordForm() => OpenView(CreateForgotPasswordForm(OnBack, RunValidateEmail));

    protected virtual IViewLoader? CreateForgotPasswordForm(Action backAction, Action<AccountForgotPasswordView> resetPasswordAction) =>
        CreateViewLoader<AccountForgotPasswordView>(form => (form.BackAction, form.ResetPasswordAction) = (backAction, () => resetPasswordAction(form)));

    protected void RunValidateEmail(AccountForgotPasswordView view)
    {
        if (StoreHelpers.IsValidEmailAddress(view.Email))
        {
            OnResetPassword(view.Email);
            return;
        }
        if (view.Email == "")
            OnEmailAddressMissingError();
        else
            OnEmaiAddresslNotValidError();
        view.ForceValidationHighlightState();
    }

    protected void RunResetPassword(string emailAddress)
    {
        EmailAddress = emailAddress;
        RunNext(Send(account => account.AccountResetPassword(emailAddress), OnOffline, OnEnded));
    }

    void OnOffline()
    {
        Track(StoreAnalytics.Event_AccountResetPasswordResult, ("Action", "ErrorScreen"), ("Error", "No Internet"));
        OnNoInternetError();
    }

    void OnEnded(IAccountOperation request)
    {
        if (request.State == AccountOperationState.Complete)
        {
            Track(StoreAnalytics.Event_AccountResetPasswordResult, ("Action", "Success"));
            OnSuccess();
            return;
        }
        Track(StoreAnalytics.Event_AccountResetPasswordResult, [("Action", "ErrorScreen"), .. Describe(request)]);
        OnTroubleConnectingError();
    }

    protected virtual void OnResetPassword(string emailAddress) => RunResetPassword(emailAddress);
    protected virtual void OnBack() => BackAction?.Invoke();

    protected virtual void OnSuccess() => OpenView(CreateViewLoader<AccountCheckEmailView>(view =>
    {
        view.BackAction = OnBack;
        view.PrimaryAction = OnBack;
        view.AccountEmail = EmailAddress;
    }));

    protected virtual void OnEmailAddressMissingError() => OpenErrorAsOverlay<ErrorAccountMissingEmailView>();
    protected virtual void OnEmaiAddresslNotValidError() => OpenErrorAsOverlay<ErrorAccountInvalidEmailView>();
    protected virtual void OnNoInternetError() => OpenError<ErrorNoInternetRetryView>(Back, RetryResetPassword);
    protected virtual void OnTroubleConnectingError() => OpenError<ErrorTroubleConnectingView>(Back, RetryResetPassword);

    void RetryResetPassword() => RunResetPassword(EmailAddress);

    /// <summary>Leads from an error back to the form or, if the flow began with an address, out of the flow.</summary>
    void Back() => (PrefilledEmailAddress == "" ? RunForgotPasswordForm : (Action)OnBack)();
}
