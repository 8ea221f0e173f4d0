using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>The first page for parents who have an account already: the large button signs in, the small one goes on without.</summary>
[ReferenceableView]
public sealed class AccountKnownUserGettingStartedView : AccountGettingStartedView
{
    protected override string GetStartedText() => GetString("GettingStarted.SignIn.Text", "Sign in");
    protected override string GetSignInText() => GetString("GettingStarted.SkipForNowButton.Text", "Skip for now");
}
