/*
 * Supplies the words for a set of error dialogs, each a sealed subclass of ActionView without
 * state or actions of its own. Each overrides GetBodyText, and those that name their primary
 * button also override GetPrimaryButtonText. Both look the text up by key through GetString at
 * each call, so no wording is kept in the views. The English body texts carry their own bold tags,
 * which a new wording has to bring along, since no code here adds them.
 */
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

// What can go wrong on the pages for grown-ups, each in a dialog of its own. They differ in their words only.

[ReferenceableView]
public sealed class ErrorAccountCreationMissingPasswordView : ActionView
{
    protected override string? GetBodyText() => GetString("ErrorAccountCreationMissingPasswordView.Body.Text", "Please create a <b>password</b>.");
}

[ReferenceableView]
public sealed class ErrorAccountInvalidEmailView : ActionView
{
    protected override string? GetBodyText() => GetString("ErrorAccountInvalidEmailView.Body.Text", "Please provide a <b>valid email</b> address.");
}

[ReferenceableView]
public sealed class ErrorAccountMissingEmailView : ActionView
{
    protected override string? GetBodyText() => GetString("ErrorAccountMissingEmailView.Body.Text", "Please enter your <b>email</b> address.");
}

/// <summary>
/// Separate from ErrorAccountCreationMissingPasswordView, though both are about an absent password:
/// this one asks to enter it, that one to create it, and each has its own key.
/// </summary>
[ReferenceableView]
public sealed class ErrorAccountSignInMissingPasswordView : ActionView
{
    protected override string? GetBodyText() => GetString("ErrorAccountSignInMissingPasswordView.Body.Text", "Please enter your <b>password</b>.");
}

/// <summary>
/// One message covers both fields, so the dialog doesn't tell which of the two was wrong.
/// </summary>
[ReferenceableView]
public sealed class ErrorAccountWrongCredentialsView : ActionView
{
    protected override string? GetBodyText() => GetString("ErrorAccountWrongCredentialsView.Body.Text", "Your email and password <b>don't match</b>. Please try again!");
}

[ReferenceableView]
public sealed class ErrorContactUsMissingDescriptionView : ActionView
{
    protected override string? GetBodyText() => GetString("ErrorContactUsMissingDescriptionView.Body.Text", "Please write a <b>short description</b> of the problem.");
}

[ReferenceableView]
public sealed class ErrorContactUsMissingQuestionView : ActionView
{
    protected override string? GetBodyText() => GetString("ErrorContactUsMissingQuestionView.Body.Text", "Please enter a <b>question</b> or <b>comment</b>.");
}

[ReferenceableView]
public sealed class ErrorContactUsView : ActionView
{
    protected override string? GetBodyText() => GetString("ErrorContactUsView.Body.Text", "<b>Having trouble?</b> Send us an email and we'll try to help.");
    protected override string? GetPrimaryButtonText() => GetString("ErrorContactUsView.PrimaryButton.Text", "Contact us");
}

[ReferenceableView]
public sealed class ErrorGenericView : ActionView
{
    protected override string? GetBodyText() => GetString("ErrorGenericView.Body.Text", "Something went wrong. Please <b>try again</b>!");
}

[ReferenceableView]
public sealed class ErrorNoInternetView : ActionView
{
    protected override string? GetBodyText() => GetString("ErrorNoInternetView.Body.Text", "Oops. No <b>internet connection</b>");
}

[ReferenceableView]
public sealed class ErrorNoInternetRetryView : ActionView
{
    /// <summary>
    /// The key is that of ErrorNoInternetView, not of this class, so a change to the text under it
    /// reaches both dialogs.
    /// </summary>
    protected override string? GetBodyText() => GetString("ErrorNoInternetView.Body.Text", "Oops. No <b>internet connection</b>!");
    protected override string? GetPrimaryButtonText() => GetString("ErrorNoInternetView.PrimaryButton.Text", "Retry");
}

[ReferenceableView]
public sealed class ErrorTroubleConnectingView : ActionView
{
    protected override string? GetBodyText() => GetString("ErrorTroubleConnectingView.Body.Text", "Hmm - we're having <b>trouble connecting</b>.");
    /// <summary>
    /// Has its own key, so it can be translated apart from the same word in
    /// ErrorNoInternetRetryView.
    /// </summary>
    protected override string? GetPrimaryButtonText() => GetString("ErrorTroubleConnectingView.PrimaryButton.Text", "Retry");
}
