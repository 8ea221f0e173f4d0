/*
 * Gives the update page its localized wording by overriding ActionView's texts;
 * AppUpdateCoordinator opens it and sets its close and primary actions once it has loaded.
 */
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

[ReferenceableView]
public sealed class AppUpdateView : ActionView
{
    protected override string? GetTitleText() => GetString("AppUpdateView.Title.Text", "Update available!");
    protected override string? GetBodyText() => GetString("AppUpdateView.Body.Text", "Download the newest version of the app.");
    protected override string? GetPrimaryButtonText() => GetString("AppUpdateView.PrimaryButton.Text", "Update now");
}
