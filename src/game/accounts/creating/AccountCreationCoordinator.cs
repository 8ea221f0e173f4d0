using System.Collections;

namespace DezoStore;

/// <summary>
/// Lets parents make an account. The form comes back after everything that goes wrong, with the address that was typed. Who has no way back
/// and can't connect again and again may go on without an account.
/// </summary>
public partial class AccountCreationCoordinator : AccountFormCoordinator, IAccountFormResult
{
    const string LinkContext = "Create Account", SignInContext = "Account Creation";

    /// <summary>Called when the parent would rather sign in. Without it, the flow opens the form for that itself.</summary>
    public Action? SignInAction { get; set; }

    /// <summary>Called when the parent goes on without an account.</summary>
    public Action? SkipAction { get; set; }

    /// <summary>Whether the parent agrees to policy and terms, as ticked last.</summary>
    public virtual bool IsPolicyAndTermsChecked { get; set; } = true;

    protected virtual int MaxCreationTroubleConnectingErrorsCount => StorePrefs.Instance.Account.MaxCreationTroubleConnectingErrorsCount;
    protected virtual int MaxAccountCreationSkippedCount => StorePrefs.Instance.Account.MaxAccountCreationSkippedCount;
    protected virtual string PrivacyPolicyUrl => StorePrefs.Instance.Account.AccountPrivacyPolicyUrl;
    protected virtual string TermsOfUseUrl => StorePrefs.Instance.Account.AccountTermsOfUseUrl;

    protected override IEnumerator RunImpl()
    {
        RunAccountCreationForm();
        yield break;
    }

    protected void RunAccountCreationForm() => OpenView(CreateAccountCreationForm(
        EmailAddress,
        BackAction is null ? null : OnCreateAccountFormBack,
        CloseAction is null ? null : OnCreateAccountFormClose,
        OnCreateAccountFormContinue,
        OnCreateAccountFormSignIn,
        OnCreateAccountPrivacyPolicy,
        OnCreateAccountTermsOfUse,
        IsPolicyAndTermsChecked));

    protected virtual IViewLoader? CreateAccountCreationForm(
        string emailAddress, Action? backAction, Action? closeAction, Action? continueAction,
        Action? signInAction, Action? privacyPolicyAction, Action? termsOfUseAction, bool isPolicyAndTermsOfUseChecked)
    {
        return CreateViewLoader<AccountCreationView>(form =>
        {
            form.PrefilledEmail = emailAddress;
            form.BackAction = Collecting(form, backAction);
            form.CloseAction = Collecting(form, closeAction);
            form.CreateAccountAction = Collecting(form, continueAction);
            form.SignInAction = Collecting(form, signInAction);
            form.PrivacyPolicyAction = Collecting(form, privacyPolicyAction);
            form.TermsOfUseAction = Collecting(form, termsOfUseAction);
            form.IsPolicyAndTermsChecked = isPolicyAndTermsOfUseChecked;
        });
    }

    protected override void CollectAccountFormResult(IAccountFormResult result)
    {
        base.CollectAccountFormResult(result);
        IsPolicyAndTermsChecked = result.IsPolicyAndTermsChecked;
    }

    protected virtual void OnCreateAccountFormContinue() => RunAccountCreationOperation();
    protected virtual void OnCreateAccountFormBack() => BackAction?.Invoke();
    protected virtual void OnCreateAccountFormClose() => CloseAction?.Invoke();
    protected virtual void OnCreateAccountFormSignIn() => (SignInAction ?? RunSignIn)();
    protected virtual void OnCreateAccountPrivacyPolicy() => OpenPrivacyPolicyAfterParentalLock(RunAccountCreationForm, RunAccountCreationForm);
    protected virtual void OnCreateAccountTermsOfUse() => OpenTermsOfUseAfterParentalLock(RunAccountCreationForm, RunAccountCreationForm);

    protected void OpenPrivacyPolicyAfterParentalLock(Action? passAction, Action? cancelAction)
    {
        Track(StoreAnalytics.Event_LinkToPrivacyPolicy, ("Context", LinkContext));
        OpenUrlAfterParentalLock(PrivacyPolicyUrl, passAction, cancelAction);
    }

    protected void OpenTermsOfUseAfterParentalLock(Action? passAction, Action? cancelAction)
    {
        Track(StoreAnalytics.Event_LinkToTermsOfUse, ("Context", LinkContext));
        OpenUrlAfterParentalLock(TermsOfUseUrl, passAction, cancelAction);
    }

    /// <summary>
    /// Lets the parent sign in instead. The form for that can be left by closing it or, where that isn't possible, by going back.
    /// </summary>
    protected void RunSignIn() => RunNext(CreateAccountSignInCoordinator(
        EmailAddress, CloseAction is null ? () => (BackAction ?? RunAccountCreationForm)() : null, CloseAction, RunAccountCreationForm, OnSuccess));

    protected virtual AccountSignInCoordinator? CreateAccountSignInCoordinator(string emailAddress, Action? backAction, Action? closeAction, Action? createAccountAction, Action? completeAction)
    {
        return CreateCoordinator<AccountSignInCoordinator>(SignInContext, signIn =>
        {
            signIn.EmailAddress = emailAddress;
            signIn.BackAction = Collecting(signIn, backAction);
            signIn.CloseAction = Collecting(signIn, closeAction);
            signIn.CreateAccountAction = Collecting(signIn, createAccountAction);
            signIn.CompleteAction = Collecting(signIn, completeAction);
        });
    }
}
