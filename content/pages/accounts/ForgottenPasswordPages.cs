using DezoStore;
using Packer;

namespace Content.Pages.Accounts;

sealed class ForgottenPasswordPages : IContent
{
    public void AddTo(Workbench bench)
    {
        PageLayer.AddView<AccountForgotPasswordView>(bench, (page, view) =>
        {
            AccountFormPage form = new(bench, page, hasClose: false);
            view.TitleText = form.Title;
            view.BackButton = form.Back;
            view.BodyText = form.AddText();
            view.EmailInput = form.AddEmail();
            (view.ResetPasswordButton, view.ResetPasswordButtonText) = form.AddMain();
            form.Finish();
        });
        AccountMessages.Add<AccountCheckEmailView>(bench, "icon-letter", AccountMessages.Ways.Back);
    }
}
