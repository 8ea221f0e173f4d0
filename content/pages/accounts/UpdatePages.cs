using DezoStore;
using Packer;

namespace Content.Pages.Accounts;

/// <summary>The steps in which an old account is updated: address, password, and the good end.</summary>
sealed class UpdatePages : IContent
{
    public void AddTo(Workbench bench)
    {
        PageLayer.AddView<AccountMigrationUpdateEmailView>(bench, (page, view) =>
        {
            AccountFormPage form = new(bench, page, hasClose: false);
            view.TitleText = form.Title;
            view.BackButton = form.Back;
            view.BodyText = form.AddText();
            view.EmailInput = form.AddEmail();
            (view.ContinueButton, view.ContinueButtonText) = form.AddMain();
            (view.UseDifferentAccountButton, view.UseDifferentAccountButtonText) = form.AddLink(form.AddFooter());
            form.Finish();
        });
        PageLayer.AddView<AccountMigrationSetPasswordView>(bench, (page, view) =>
        {
            AccountFormPage form = new(bench, page, hasClose: false);
            view.TitleText = form.Title;
            view.BackButton = form.Back;
            view.BodyText = form.AddText();
            view.PasswordInput = form.AddPassword();
            (view.ContinueButton, view.ContinueText) = form.AddMain();
            AccountTerms agreed = form.AddTerms(hasBox: false);
            view.FooterTitleText = agreed.Title;
            view.PrivacyPolicyButton = agreed.Privacy;
            view.PrivacyText = agreed.PrivacyText;
            view.AndText = agreed.And;
            view.TermsOfUseButton = agreed.Terms;
            view.TermsOfUseText = agreed.TermsText;
            form.Finish();
        });
        PageLayer.AddView<AccountMigrationCompletedView>(bench, (page, view) =>
        {
            ActionViewBase parts = AccountMessages.Build(bench, page, "icon-well");
            view.TitleText = parts.TitleText;
            view.BodyText = parts.BodyText;
            view.PlayNowButton = parts.PrimaryButton;
            view.PlayNowText = parts.PrimaryButtonText;
        });
    }
}
