using Stagehand.UI;
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>Asks to which address the letter with the way to a new password shall go.</summary>
[ReferenceableView]
public partial class AccountForgotPasswordView : AbstractAccountFormView
{
    [SceneData] internal partial Label? TitleText { get; set; }
    [SceneData] internal partial Label? BodyText { get; set; }
    [SceneData] internal partial Button? BackButton { get; set; }
    [SceneData] internal partial AbstractFormInput? EmailInput { get; set; }
    [SceneData] internal partial Button? ResetPasswordButton { get; set; }
    [SceneData] internal partial Label? ResetPasswordButtonText { get; set; }

    public Action? ResetPasswordAction { get; set; }
    public string Email => EmailInput?.InputText ?? "";

    public void ForceValidationHighlightState() => EmailInput?.ForceValidationHighlightState();

    public override void InitializeDummyValues()
    {
        base.InitializeDummyValues();
        BackAction = ResetPasswordAction = static () => { };
    }

    public override void Repaint()
    {
        base.Repaint();
        TitleText?.Text = GetTitleText();
        BodyText?.Text = GetBodyText();
        ResetPasswordButtonText?.Text = GetForgotPasswordText();
        LeadOrHide(BackButton, BackAction);
        Lead(ResetPasswordButton, ResetPasswordAction);
    }

    protected virtual string GetTitleText() => GetString("AccountForgotPasswordView.Title.Text", "Forgot your password?");
    protected virtual string GetBodyText() => GetString("AccountForgotPasswordView.Body.Text", "Don't worry! It's easy to get a new one.");
    protected virtual string GetForgotPasswordText() => GetString("AccountForgotPasswordView.ForgotPasswordButton.Text", "Reset password");

    protected override void Destroyed()
    {
        base.Destroyed();
        ResetPasswordAction = null;
    }
}
