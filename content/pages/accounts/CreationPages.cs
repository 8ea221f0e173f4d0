using DezoStore;
using Packer;

namespace Content.Pages.Accounts;

/// <summary>The way to a new account.</summary>
sealed class CreationPages : IContent
{
    public void AddTo(Workbench bench)
    {
        PageLayer.AddView<AccountCreationView>(bench, (page, view) =>
        {
            AccountFormPage form = new(bench, page);
            view.TitleText = form.Title;
            view.BackButton = form.Back;
            view.CloseButton = form.Close;
            (view.EmailInput, view.PasswordInput) = (form.AddEmail(), form.AddPassword());
            AccountTerms agreed = form.AddTerms(hasBox: true);
            view.FooterPolicyAndTermsToggle = agreed.Box;
            view.FooterTitleText = agreed.Title;
            view.FooterPrivacyButton = agreed.Privacy;
            view.FooterPrivacyButtonText = agreed.PrivacyText;
            view.FooterAndText = agreed.And;
            view.FooterTermsButton = agreed.Terms;
            view.FooterTermsButtonText = agreed.TermsText;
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
