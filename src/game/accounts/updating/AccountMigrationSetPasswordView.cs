using Stagehand.UI;
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>Second step of an update: one password for the whole family. Whoever goes on agrees to policy and terms.</summary>
[ReferenceableView]
public sealed partial class AccountMigrationSetPasswordView : AbstractAccountFormView
{
    [SceneData] internal partial Label? TitleText { get; set; }
    [SceneData] internal partial Label? BodyText { get; set; }
    [SceneData] internal partial Label? ContinueText { get; set; }
    [SceneData] internal partial Label? FooterTitleText { get; set; }
    [SceneData] internal partial Label? PrivacyText { get; set; }
    [SceneData] internal partial Label? AndText { get; set; }
    [SceneData] internal partial Label? TermsOfUseText { get; set; }
    [SceneData] internal partial AbstractFormInput? PasswordInput { get; set; }
    [SceneData] internal partial Button? BackButton { get; set; }
    [SceneData] internal partial Button? ContinueButton { get; set; }
    [SceneData] internal partial Button? PrivacyPolicyButton { get; set; }
    [SceneData] internal partial Button? TermsOfUseButton { get; set; }

    public Action? ContinueAction { get; set; }
    public Action? PrivacyPolicyAction { get; set; }
    public Action? TermsOfUseAction { get; set; }

    /// <summary>The password that stands in its field after the next repaint.</summary>
    public string? PrefilledPassword { get; set; }

    public string Password => PasswordInput?.InputText ?? "";

    public override void Repaint()
    {
        base.Repaint();
        PasswordInput?.Prefill(PrefilledPassword);
        PrefilledPassword = null;

        TitleText?.Text = GetString("AccountMigrationSetPassword.Title.Text", "Create your Pombo account");
        BodyText?.Text = GetString("AccountMigrationSetPassword.Body.Text", "Please create one password\nfor your whole family.");
        ContinueText?.Text = GetString("AccountMigrationSetPassword.Continue.Text", "Continue");
        FooterTitleText?.Text = GetString("AccountMigrationSetPassword.FooterTitle.Text", "By continuing, you agree to our");
        PrivacyText?.Text = GetString("AccountMigrationSetPassword.FooterPrivacy.Text", "Privacy Policy");
        AndText?.Text = GetString("AccountMigrationSetPassword.FooterAnd.Text", "and");
        TermsOfUseText?.Text = GetString("AccountMigrationSetPassword.FooterTermsOfUse.Text", "Terms of Use");

        BackButton?.Clicked = BackAction is null ? null : DispatchBackAction;
        ContinueButton?.Clicked = ContinueAction is null ? null : DispatchContinueAction;
        PrivacyPolicyButton?.Clicked = PrivacyPolicyAction is null ? null : DispatchPrivacyPolicyAction;
        TermsOfUseButton?.Clicked = TermsOfUseAction is null ? null : DispatchTermsOfUseAction;
    }

    public void DispatchContinueAction() => InvokeIfNotBusy(ContinueAction);
    public void DispatchPrivacyPolicyAction() => InvokeIfNotBusy(PrivacyPolicyAction);
    public void DispatchTermsOfUseAction() => InvokeIfNotBusy(TermsOfUseAction);

    protected override void Destroyed()
    {
        base.Destroyed();
        ContinueAction = null;
        PrivacyPolicyAction = null;
        TermsOfUseAction = null;
    }
}
