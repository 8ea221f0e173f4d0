using Stagehand.UI;
using static DezoLocalization.LocalizationUtil;

namespace DezoStore;

/// <summary>First step of an update: the address for the whole family.</summary>
[ReferenceableView]
public sealed partial class AccountMigrationUpdateEmailView : AbstractAccountFormView
{
    [SceneData] internal partial Label? TitleText { get; set; }
    [SceneData] internal partial Label? BodyText { get; set; }
    [SceneData] internal partial Label? ContinueButtonText { get; set; }
    [SceneData] internal partial Label? UseDifferentAccountButtonText { get; set; }
    [SceneData] internal partial AbstractFormInput? EmailInput { get; set; }
    [SceneData] internal partial Button? BackButton { get; set; }
    [SceneData] internal partial Button? ContinueButton { get; set; }
    [SceneData] internal partial Button? UseDifferentAccountButton { get; set; }

    public Action? ContinueAction { get; set; }
    public Action? UseDifferentAccountAction { get; set; }

    /// <summary>The address that stands in its field after the next repaint.</summary>
    public string? PrefilledEmail { get; set; }

    public string Email => EmailInput?.InputText ?? "";

    public override void Repaint()
    {
        base.Repaint();
        EmailInput?.Prefill(PrefilledEmail);
        PrefilledEmail = null;

        TitleText?.Text = GetString("AccountMigrationUpdateEmail.Title.Text", "Update your email");
        BodyText?.Text = GetString("AccountMigrationUpdateEmail.Body.Text", "Your whole family can use this email to access\nZumara on all devices.");
        ContinueButtonText?.Text = GetString("AccountMigrationUpdateEmail.Continue.Text", "Continue");
        UseDifferentAccountButtonText?.Text = GetString("AccountMigrationUpdateEmail.UseDifferentAccount.Text", "Use a different account");

        BackButton?.Clicked = BackAction is null ? null : DispatchBackAction;
        ContinueButton?.Clicked = ContinueAction is null ? null : DispatchContinueAction;
        UseDifferentAccountButton?.Clicked = UseDifferentAccountAction is null ? null : DispatchUseDifferentAccountAction;
    }

    public void DispatchContinueAction() => InvokeIfNotBusy(ContinueAction);
    public void DispatchUseDifferentAccountAction() => InvokeIfNotBusy(UseDifferentAccountAction);

    protected override void Destroyed()
    {
        base.Destroyed();
        (ContinueAction, UseDifferentAccountAction) = (null, null);
    }
}
