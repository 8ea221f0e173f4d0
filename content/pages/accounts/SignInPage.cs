using DezoStore;
using Packer;

namespace Content.Pages.Accounts;

sealed class SignInPage : IContent
{
    public void AddTo(Workbench bench) => PageLayer.AddView<AccountSignInView>(bench, (page, view) =>
    {
        AccountFormPage form = new(bench, page);
        view.TitleText = form.Title;
        view.BackButton = form.Back;
        view.CloseButton = form.Close;
        (view.EmailInput, view.PasswordInput) = (form.AddEmail(), form.AddPassword());
        (view.SignInButton, view.SignInButtonText) = form.AddMain();
        (view.ForgotPasswordButton, view.ForgotPasswordText) = form.AddLink();
        SceneObject footer = form.AddFooter();
        SceneObject newcomers = view.CreateAccountRoot = AccountFormPage.AddSentence(footer);
        view.BodyText = PageTexts.AddSmall(newcomers);
        (view.CreateAccountButton, view.CreateAccountText) = form.AddLink(newcomers);
        form.Finish();
    });
}
