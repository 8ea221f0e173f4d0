/*
 * Words the page that invites a parent to share: title, body and button are looked up by key, and
 * SocialShareCoordinator gives the view its actions.
 */
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

[ReferenceableView]
public sealed class SocialShareView : ActionView
{
    protected override string? GetTitleText() => GetString("SocialShareView.Title.Text", "Share with a friend");
    protected override string? GetBodyText() => GetString("SocialShareView.Body.Text", "Do you know a family who would like this app, too? Send them a link.");
    protected override string? GetPrimaryButtonText() => GetString("SocialShareView.PrimaryButton.Text", "Invite friends");
}
