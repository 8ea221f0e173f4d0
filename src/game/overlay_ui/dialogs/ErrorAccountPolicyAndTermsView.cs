using Stagehand.UI;

namespace DezoStore;

/// <summary>Asks to agree to policy and terms, and has a link to each.</summary>
[ReferenceableView]
public sealed partial class ErrorAccountPolicyAndTermsView : ActionView
{
    [SceneData] internal partial Button? PrivacyButton { get; set; }
    [SceneData] internal partial Button? TermsButton { get; set; }

    public Action? PrivacyAction { get; set; }
    public Action? TermsAction { get; set; }

    public override void Repaint()
    {
        base.Repaint();
        PrivacyButton?.Clicked = PrivacyAction is null ? null : () => InvokeIfNotBusy(PrivacyAction);
        TermsButton?.Clicked = TermsAction is null ? null : () => InvokeIfNotBusy(TermsAction);
    }
}
