using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>Tells parents that their old account needs an update.</summary>
[ReferenceableView]
public class AccountCreatePitchView : ActionView
{
    protected override string? GetTitleText() => GetString("AccountCreatePitchView.Title.Text", "We've made a few upgrades");
    protected override string? GetBodyText() => GetString("AccountCreatePitchView.Body.Text", "Please update your account details\nto unlock new features.");
    protected override string? GetPrimaryButtonText() => GetString("AccountCreatePitchView.PrimaryButton.Text", "Update now");
}

/// <summary>Tells parents that their old account needs an update, which can't be put off.</summary>
[ReferenceableView]
public sealed class AccountCreatePitchForcedView : AccountCreatePitchView;
