using System.Collections;

namespace DezoStore;

/// <summary>
/// Makes an account in two steps, for parents whose old one needs it: first the address, then the password. When something goes
/// wrong after that, they can go on with the form for a new account.
/// </summary>
public class AccountUpdateCoordinator : AccountCreationCoordinator
{
    protected override IEnumerator RunImpl()
    {
        RunUpdateEmailForm();
        yield break;
    }

    protected void RunUpdateEmailForm() => RunNext(RunUpdateEmailFormImpl());

    IEnumerator RunUpdateEmailFormImpl()
    {
        yield return OpenViewAsCoroutine(CreateViewLoader<AccountMigrationUpdateEmailView>(form =>
        {
            form.PrefilledEmail = EmailAddress;
            form.BackAction = BackAction;
            form.UseDifferentAccountAction = RunSignIn;
            form.ContinueAction = () =>
            {
                EmailAddress = form.Email;
                RunNext(RunEmailValidation());
            };
        }));
    }

    IEnumerator RunEmailValidation()
    {
        if (string.IsNullOrEmpty(EmailAddress))
            OnEmailAddressMissingError();
        else if (!StoreHelpers.IsValidEmailAddress(EmailAddress))
            OnEmailAddressNotValidError();
        else
            RunUpdatePasswordForm();
        yield return null;
    }

    protected void RunUpdatePasswordForm() => RunNext(RunUpdatePasswordFormImpl());

    IEnumerator RunUpdatePasswordFormImpl()
    {
        yield return OpenViewAsCoroutine(CreateViewLoader<AccountMigrationSetPasswordView>(form =>
        {
            form.PrefilledPassword = Password;
            form.BackAction = RunUpdateEmailForm;
            form.ContinueAction = () =>
            {
                Password = form.Password;
                RunAccountCreationOperation();
            };
            form.PrivacyPolicyAction = () => OpenPrivacyPolicyAfterParentalLock(RunUpdatePasswordForm, RunUpdatePasswordForm);
            form.TermsOfUseAction = () => OpenTermsOfUseAfterParentalLock(RunUpdatePasswordForm, RunUpdatePasswordForm);
        }));
    }

    /// <summary>Tells the parent that the account is updated. The flow is complete when the parent goes on from there.</summary>
    protected override void OnSuccess() => OpenView(CreateViewLoader<AccountMigrationCompletedView>(end => end.PlayNowAction = CompleteAction));
}
