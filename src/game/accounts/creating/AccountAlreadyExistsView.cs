/*
 * Supplies the texts for the page about an address that is already taken, through overrides that
 * look each one up when asked. The buttons get their actions from whoever creates the view.
 */
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

[ReferenceableView]
public sealed class AccountAlreadyExistsView : ActionView
{
    public string AccountEmail { get; set; } = "";

    public override void InitializeDummyValues()
    {
        base.InitializeDummyValues();
        AccountEmail = "somebody@example.org";
    }

    protected override string? GetTitleText() => GetString("AccountAlreadyExistsView.Title.Text", "Account already exists");
    /// <summary>
    /// The address takes the place of {0}, so AccountEmail has to be set before the body is asked
    /// for.
    /// </summary>
    protected override string? GetBodyText() => GetStringFormat("AccountAlreadyExistsView.Body.Text", "Hmmm! It seems like an account already exists for <b>{0}</b>", [AccountEmail]);
    protected override string? GetPrimaryButtonText() => GetString("AccountAlreadyExistsView.PrimaryButton.Text", "Sign in");
    protected override string? GetSecondaryButtonText() => GetString("AccountAlreadyExistsView.SecondaryButton.Text", "Contact us");
}
