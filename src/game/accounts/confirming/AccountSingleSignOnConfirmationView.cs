/*
 * Fills in the question whether to go on with a known account and fits the footer to its words.
 * ApplyLocalization writes the texts and then calls RebuildFooter, which lays out the column and
 * the footer before PlaceBottomMeshGraphic works from them. The parts of the form are reached
 * through one AccountFormViewBase, and a step whose part is missing is left out.
 */
using Stagehand.UI;
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>Shows the address of an account, and asks whether it is the right one. Its footer is laid out as on a form.</summary>
[ReferenceableView]
public sealed partial class AccountSingleSignOnConfirmationView : ActionView
{
    /// <summary>Keeps as much room in the footer as the words of the second button take.</summary>
    [SceneData] internal partial LayoutElement? FooterDummyCenter { get; set; }

    public string? AccountEmail { get; set; }

    public Transform? CanvasTransform { get; private set; }

    public Transform? FormBottomMeshGraphic => AccountFormViewBase?.FormBottomMeshGraphic;
    public Transform? FooterArea => AccountFormViewBase?.FooterArea;
    public Transform? PrimaryVerticalLayoutGroup => AccountFormViewBase?.PrimaryVerticalLayoutGroup;

    /// <summary>
    /// Looked up on first use and kept in the field. When OrNull gives nothing for the kept one, it
    /// is looked up again.
    /// </summary>
    AccountFormViewBase? AccountFormViewBase => field = field.OrNull() ?? Find<AccountFormViewBase>();

    public override void InitializeDummyValues()
    {
        base.InitializeDummyValues();
        AccountEmail = "somebody@example.org";
    }

    protected override void ApplyLocalization()
    {
        SetTitleText(GetString("AccountSingleSignOnConfirmationView.Title.Text", "Your Pombo account"));
        SetBodyText(GetStringFormat("AccountSingleSignOnConfirmationView.Body.Text", "Would you like to continue with your\n<b><color=#B869B7>{0}</color></b> account?", [AccountEmail]));
        SetPrimaryButtonText(GetString("AccountSingleSignOnConfirmationView.PrimaryButton.Text", "Continue"));
        SetSecondaryButtonText(GetString("AccountSingleSignOnConfirmationView.SecondaryButton.Text", "Use a different account"));
        // Has to come last, because the width kept in the footer is taken from the second button's
        // new text.
        RebuildFooter();
    }

    public void RebuildFooter()
    {
        CanvasTransform = Canvas?.Transform;
        if (PrimaryVerticalLayoutGroup is { } column)
            Layout.Rebuild(column);
        if (FooterArea is { } footer)
            Layout.Rebuild(footer);
        if (FormBottomMeshGraphic is not null)
            PlaceBottomMeshGraphic();
    }

    /// <summary>
    /// Leaves the graphic where it is until RebuildFooter has set CanvasTransform, which is set
    /// nowhere else.
    /// </summary>
    public void PlaceBottomMeshGraphic()
    {
        if (FooterDummyCenter is { } dummy && SecondaryButtonText is { } text)
            dummy.PreferredWidth = text.PreferredWidth;
        if (FooterArea is { } footer && FormBottomMeshGraphic is { } bottom && CanvasTransform is { } canvas)
            AbstractAccountFormView.ReachFromFooterToEdge(bottom, footer, canvas);
    }
}
