using Stagehand.UI;
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>The form with which parents sign in. From here they also get to a new account, or to a new password.</summary>
[ReferenceableView]
public partial class AccountSignInView : AccountCredentialsView, IAccountFormResult
{
    [SceneData] internal partial Label? BodyText { get; set; }

    /// <summary>The object with all that is about a new account.</summary>
    [SceneData] internal partial SceneObject? CreateAccountRoot { get; set; }

    /// <summary>Takes the place of <see cref="CreateAccountRoot"/> when no account can be made from here.</summary>
    [SceneData] internal partial SceneObject? CreateAccountSpacer { get; set; }

    [SceneData] internal partial Label? CreateAccountText { get; set; }
    [SceneData] internal partial Button? CreateAccountButton { get; set; }
    [SceneData] internal partial Button? SignInButton { get; set; }
    [SceneData] internal partial Label? SignInButtonText { get; set; }
    [SceneData] internal partial Button? ForgotPasswordButton { get; set; }
    [SceneData] internal partial Label? ForgotPasswordText { get; set; }

    public Action? ForgotPasswordAction { get; set; }
    public Action? CreateAccountAction { get; set; }

    /// <summary>Always true: whoever has an account has agreed to policy and terms before.</summary>
    public virtual bool IsPolicyAndTermsChecked => true;

    public override void InitializeDummyValues()
    {
        base.InitializeDummyValues();
        ForgotPasswordAction = CreateAccountAction = static () => { };
    }

    public override void Repaint()
    {
        base.Repaint();
        BodyText?.Text = GetBodyText();
        CreateAccountText?.Text = GetCreateAccountText();
        SignInButtonText?.Text = GetSignInText();
        ForgotPasswordText?.Text = GetForgotPasswordText();

        SignInButton?.Clicked = SignInAction is null ? null : DispatchSignInAction;
        ForgotPasswordButton?.Clicked = ForgotPasswordAction is null ? null : DispatchForgotPasswordAction;
        CreateAccountButton?.Clicked = CreateAccountAction is null ? null : DispatchCreateAccountAction;
        CreateAccountRoot?.IsActive = CreateAccountAction is not null;
        CreateAccountSpacer?.IsActive = CreateAccountAction is null;
    }

    public void DispatchSignInAction() => InvokeIfNotBusy(SignInAction);
    public void DispatchForgotPasswordAction() => InvokeIfNotBusy(ForgotPasswordAction);
    public void DispatchCreateAccountAction() => InvokeIfNotBusy(CreateAccountAction);

    protected override string GetTitleText() => GetString("AccountSignInView.Title.Text", "Hello again!");
    protected virtual string GetBodyText() => GetString("AccountSignInView.Body.Text", "Need an account?");
    protected virtual string GetCreateAccountText() => GetString("AccountSignInView.CreateAccount.Text", "Get Started?");
    protected virtual string GetSignInText() => GetString("AccountSignInView.SignInButton.Text", "Sign in");
    protected virtual string GetForgotPasswordText() => GetString("AccountSignInView.ForgotPasswordButton.Text", "Forgot password?");

    protected override void Destroyed()
    {
        base.Destroyed();
        (ForgotPasswordAction, CreateAccountAction) = (null, null);
    }
}
