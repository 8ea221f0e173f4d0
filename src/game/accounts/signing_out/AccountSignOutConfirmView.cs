using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>Asks before somebody signs out.</summary>
[ReferenceableView]
public sealed class AccountSignOutConfirmView : ActionView
{
    protected override string? GetBodyText() => GetString("AccountSignOutConfirmView.Body.Text", "Are you <b>sure</b> you have to go?");
    protected override string? GetPrimaryButtonText() => GetString("AccountSignOutConfirmView.PrimaryButton.Text", "Sign out now");
}
