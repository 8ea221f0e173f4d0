using Stagehand.UI;
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>The form for a new account.</summary>
[ReferenceableView]
public partial class AccountCreationView : AccountCredentialsView, IAccountFormResult
{
    [SceneData] internal partial Label? AlreadyHaveAnAccountText { get; set; }
    [SceneData] internal partial Label? AlreadyHaveAnAccountSignInText { get; set; }
    [SceneData] internal partial Button? SignInAccountButton { get; set; }
    [SceneData] internal partial Button? ContinueButton { get; set; }
    [SceneData] internal partial Label? ContinueButtonText { get; set; }

    // One sentence with two links.
    [SceneData] internal partial Label? FooterTitleText { get; set; }
    [SceneData] internal partial Toggle? FooterPolicyAndTermsToggle { get; set; }
    [SceneData] internal partial Button? FooterPrivacyButton { get; set; }
    [SceneData] internal partial Label? FooterPrivacyButtonText { get; set; }
    [SceneData] internal partial Label? FooterAndText { get; set; }
    [SceneData] internal partial Button? FooterTermsButton { get; set; }
    [SceneData] internal partial Label? FooterTermsButtonText { get; set; }

    /// <summary>Called when the parent sends the form.</summary>
    public Action? CreateAccountAction { get; set; }

    public Action? PrivacyPolicyAction { get; set; }
    public Action? TermsOfUseAction { get; set; }

    /// <summary>Whether the box for policy and terms is ticked. A form without a box needs no tick.</summary>
    public virtual bool IsPolicyAndTermsChecked
    {
        get => FooterPolicyAndTermsToggle?.Value ?? true;
        set => FooterPolicyAndTermsToggle?.Value = value;
    }

    public override void InitializeDummyValues()
    {
        base.InitializeDummyValues();
        CreateAccountAction = PrivacyPolicyAction = TermsOfUseAction = static () => { };
    }

    public override void Repaint()
    {
        base.Repaint();
        AlreadyHaveAnAccountText?.Text = GetAlreadyHaveAnAccountText();
        AlreadyHaveAnAccountSignInText?.Text = GetSignInText();
        ContinueButtonText?.Text = GetContinueButtonText();
        FooterTitleText?.Text = GetFooterTitleText();
        FooterPrivacyButtonText?.Text = GetFooterPrivacyPolicyText();
        FooterTermsButtonText?.Text = GetFooterTermsOfUseText();
        FooterAndText?.Text = GetFooterAndText();

        Lead(SignInAccountButton, SignInAction);
        Lead(ContinueButton, CreateAccountAction);
        Lead(FooterPrivacyButton, PrivacyPolicyAction);
        Lead(FooterTermsButton, TermsOfUseAction);
    }

    protected override string GetTitleText() => GetString("AccountCreationView.Title.Text", "Create your Pombo account");
    protected virtual string GetAlreadyHaveAnAccountText() => GetString("AccountCreationView.AlreadyHaveAnAccount.Text", "Already have an account?");
    protected virtual string GetSignInText() => GetString("AccountCreationView.SignInButton.Text", "Sign in");
    protected virtual string GetContinueButtonText() => GetString("AccountCreationView.ContinueButton.Text", "Continue");
    protected virtual string GetFooterTitleText() => GetString("AccountCreationView.FooterTitle.Text", "By continuing, you agree to our");
    protected virtual string GetFooterPrivacyPolicyText() => GetString("AccountCreationView.FooterPrivacy.Text", "Privacy Policy");
    protected virtual string GetFooterTermsOfUseText() => GetString("AccountCreationView.FooterTerms.Text", "Terms of Use");
    protected virtual string GetFooterAndText() => GetString("AccountCreationView.FooterAnd.Text", "and");

    protected override void Destroyed()
    {
        base.Destroyed();
        CreateAccountAction = null;
        PrivacyPolicyAction = null;
        TermsOfUseAction = null;
    }
}
