using DezoStore;
using Packer;

namespace Content.Pages.Accounts;

/// <summary>The steps in which an old account is updated: address, password, and the good end.</summary>
sealed class UpdatePages : IContent
{
    public void AddTo(Workbench bench)
    {
        Layer.AddView<AccountMigrationUpdateEmailView>(bench, (page, view) =>
        {
            AccountFormPage form = new(bench, page, hasClose: false);
            (view.TitleText, view.BackButton, view.BodyText) = (form.Title, form.Back, form.AddText());
            view.EmailInput = form.AddEmail();
            (view.ContinueButton, view.ContinueButtonText) = form.AddMain();
            (view.UseDifferentAccountButton, view.UseDifferentAccountButtonText) = form.AddLink(form.AddFooter());
            form.Finish();
        });
        Layer.AddView<AccountMigrationSetPasswordView>(bench, (page, view) =>
        {
            AccountFormPage form = new(bench, page, hasClose: false);
            (view.TitleText, view.BackButton, view.BodyText) = (form.Title, form.Back, form.AddText());
            view.PasswordInput = form.AddPassword();
            (view.ContinueButton, view.ContinueText) = form.AddMain();
            (_, view.FooterTitleText, view.PrivacyPolicyButton, view.PrivacyText, view.AndText, view.TermsOfUseButton, view.TermsOfUseText) = form.AddTerms(hasBox: false);
            form.Finish();
        });
        Layer.AddView<AccountMigrationCompletedView>(bench, (page, view) =>
        {
            ActionViewBase parts = AccountMessages.Build(bench, page, "icon-well");
            (view.TitleText, view.BodyText, view.PlayNowButton, view.PlayNowText) = (parts.TitleText, parts.BodyText, parts.PrimaryButton, parts.PrimaryButtonText);
        });
    }
}
