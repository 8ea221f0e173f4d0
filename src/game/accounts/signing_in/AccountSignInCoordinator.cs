using System.Collections;

namespace DezoStore;

/// <summary>
/// Lets parents sign in. The form comes back after everything that goes wrong, with the address that was typed; after too many failed
/// connections there is an offer of help.
/// </summary>
public partial class AccountSignInCoordinator : AccountFormCoordinator, IAccountFormResult
{
    const string CreationContext = "Sign In";

    /// <summary>Called when the parent would rather make an account. Without it, the flow opens the form for that itself.</summary>
    public Action? CreateAccountAction { get; set; }

    public bool HideCreateAccount { get; set; }

    public virtual bool IsPolicyAndTermsChecked => true;

    protected virtual int MaxSignInTroubleConnectingErrorsCount => StorePrefs.Instance.Account.MaxSignInTroubleConnectingErrorsCount;

    protected override IEnumerator RunImpl()
    {
        yield return CoordinatorRunner?.RunAsCoroutine(RunSignInFormImpl());
    }

    protected void RunSignInForm() => RunNext(RunSignInFormImpl());

    IEnumerator RunSignInFormImpl()
    {
        yield return OpenViewAsCoroutine(CreateSignInForm(
            EmailAddress,
            BackAction is null ? null : OnSignInFormBack,
            CloseAction is null ? null : OnSignInFormClose,
            OnSignInFormContinue,
            ForgotPassword,
            HideCreateAccount ? null : OnSignInFormCreateAccount));
    }

    protected virtual IViewLoader? CreateSignInForm(string email, Action? backAction, Action? closeAction, Action? signInAction, Action? forgotPasswordAction, Action? createAccountAction)
    {
        return CreateViewLoader<AccountSignInView>(form =>
        {
            form.PrefilledEmail = email;
            form.BackAction = Collecting(form, backAction);
            form.CloseAction = Collecting(form, closeAction);
            form.SignInAction = Collecting(form, signInAction);
            form.ForgotPasswordAction = Collecting(form, forgotPasswordAction);
            form.CreateAccountAction = Collecting(form, createAccountAction);
        });
    }

    protected virtual void OnSignInFormBack() => BackAction?.Invoke();
    protected virtual void OnSignInFormClose() => CloseAction?.Invoke();
    protected virtual void OnSignInFormContinue() => RunSignInOperation();

    protected virtual void OnSignInFormForgotPassword() => RunNext(CreateCoordinator<AccountForgotPasswordCoordinator>("Sign In", forgotten =>
    {
        forgotten.PrefilledEmailAddress = EmailAddress;
        forgotten.BackAction = RunSignInForm;
    }));

    protected virtual void OnSignInFormCreateAccount()
    {
        if (CreateAccountAction is { } create)
            create();
        else
            RunNext(CreateAccountCreationCoordinator(EmailAddress, () => (BackAction ?? RunSignInForm)(), RunSignInForm, null, OnSuccess));
    }

    protected virtual AccountCreationCoordinator? CreateAccountCreationCoordinator(string emailAddress, Action? backAction, Action? signInAction, Action? skipAction, Action? completeAction)
    {
        return CreateCoordinator<AccountCreationCoordinator>(CreationContext, creation =>
        {
            creation.EmailAddress = emailAddress;
            creation.BackAction = Collecting(creation, backAction);
            creation.SignInAction = Collecting(creation, signInAction);
            creation.SkipAction = Collecting(creation, skipAction);
            creation.CompleteAction = Collecting(creation, completeAction);
        });
    }

    void ForgotPassword()
    {
        Track(StoreAnalytics.Event_AccountSignInResult, ("Context", Context), ("Action", "Forgot Password"));
        OnSignInFormForgotPassword();
    }
}
