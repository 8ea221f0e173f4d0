using DezoStore;
using Packer;

namespace Content.Pages.Accounts;

/// <summary>The way to a new account.</summary>
sealed class CreationPages : IContent
{
    public void AddTo(Workbench bench)
    {
        Layer.AddView<AccountCreationView>(bench, (page, view) =>
        {
            AccountFormPage form = new(bench, page);
            (view.TitleText, view.BackButton, view.CloseButton) = (form.Title, form.Back, form.Close);
            (view.EmailInput, view.PasswordInput) = (form.AddEmail(), form.AddPassword());
            (view.FooterPolicyAndTermsToggle, view.FooterTitleText, view.FooterPrivacyButton, view.FooterPrivacyButtonText,
                view.FooterAndText, view.FooterTermsButton, view.FooterTermsButtonText) = form.AddTerms(hasBox: true);
            (view.ContinueButton, view.ContinueButtonText) = form.AddMain();
            SceneObject members = AccountFormPage.AddSentence(form.Body);
            view.AlreadyHaveAnAccountText = PageTexts.AddSmall(members);
            (view.SignInAccountButton, view.AlreadyHaveAnAccountSignInText) = form.AddLink(members);
            form.Finish();
        });
        AccountMessages.Add<AccountAlreadyExistsView>(bench, "icon-account", AccountMessages.Ways.Back, hasSecondary: true);
        AccountMessages.Add<AccountCreatePitchView>(bench, "icon-account", AccountMessages.Ways.Close);
        AccountMessages.Add<AccountCreatePitchForcedView>(bench, "icon-account");
    }
}
