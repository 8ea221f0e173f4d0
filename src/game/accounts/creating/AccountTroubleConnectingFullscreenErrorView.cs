using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>Offers another try, or none for now, when making an account has failed again and again.</summary>
[ReferenceableView]
public sealed class AccountTroubleConnectingFullscreenErrorView : ActionView
{
    protected override string? GetTitleText() => GetString("AccountTroubleConnectingFullscreenErrorView.Title.Text", "Well, this is embarrassing.");
    protected override string? GetBodyText() => GetString("AccountTroubleConnectingFullscreenErrorView.Body.Text", "We’re having a lot of trouble connecting to our account system. Sorry about that!");
    protected override string? GetPrimaryButtonText() => GetString("AccountTroubleConnectingFullscreenErrorView.PrimaryButton.Text", "Retry");
    protected override string? GetSecondaryButtonText() => GetString("AccountTroubleConnectingFullscreenErrorView.SecondaryButton.Text", "Skip for now");
}
