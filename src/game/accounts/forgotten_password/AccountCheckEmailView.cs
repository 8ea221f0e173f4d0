using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>Tells parents that the letter with the way to a new password has been sent.</summary>
[ReferenceableView]
public sealed class AccountCheckEmailView : ActionView
{
    public string AccountEmail { get; set; } = "";

    public override void InitializeDummyValues()
    {
        base.InitializeDummyValues();
        AccountEmail = "somebody@example.org";
    }

    protected override string? GetTitleText() => GetString("AccountCheckEmailView.Title.Text", "Check your email");
    protected override string? GetBodyText() => GetStringFormat("AccountCheckEmailView.Body.Text", "We just sent password reset instructions to <b>{0}</b>", [AccountEmail]);
    protected override string? GetPrimaryButtonText() => GetString("AccountCheckEmailView.PrimaryButton.Text", "Back to Sign In");
}
