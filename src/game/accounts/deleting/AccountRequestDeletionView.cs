using Stagehand.UI;

namespace DezoStore;

/// <summary>Stands beside the form for deleting an account, and knows its parts.</summary>
public sealed partial class AccountRequestDeletionViewBase : AccountFormViewBase
{
    [SceneData] public partial Button? CloseButton { get; internal set; }
    [SceneData] public partial Button? BackButton { get; internal set; }
    [SceneData] public partial Button? SubmitButton { get; internal set; }
    [SceneData] public partial FormInput? NameInput { get; internal set; }
    [SceneData] public partial FormEmailInput? EmailInput { get; internal set; }
    [SceneData] public partial FormTextAreaInput? NotesInput { get; internal set; }
    [SceneData] public partial Button? SendButton { get; internal set; }
}

/// <summary>The form with which parents ask for the end of their account. Only the address is needed.</summary>
[ReferenceableView]
public sealed class AccountRequestDeletionView : AbstractAccountFormView
{
    AccountRequestDeletionViewBase? m_AccountRequestDeletionViewBase;

    public Action? CloseAction { get; set; }

    /// <summary>Called with the name, the address and the notes when the parent sends the form.</summary>
    public Action<string, string, string>? SendAction { get; set; }

    public string? PrefilledEmail { get; set; }

    public Button? CloseButton => Parts?.CloseButton;
    public Button? BackButton => Parts?.BackButton;
    public Button? SubmitButton => Parts?.SubmitButton;
    public FormInput? NameInput => Parts?.NameInput;
    public FormEmailInput? EmailInput => Parts?.EmailInput;
    public FormTextAreaInput? NotesInput => Parts?.NotesInput;
    public Button? SendButton => Parts?.SendButton;

    protected override Action? EscapeAction => BackAction ?? CloseAction;

    AccountRequestDeletionViewBase? Parts => m_AccountRequestDeletionViewBase = m_AccountRequestDeletionViewBase.OrNull() ?? Find<AccountRequestDeletionViewBase>();

    public override void Repaint()
    {
        base.Repaint();
        CloseButton?.Clicked = CloseAction is null ? null : DispatchCloseAction;
        LeadOrHide(BackButton, BackAction);
        SendButton?.Clicked = SendAction is null ? null : DispatchSendAction;
        EmailInput?.Prefill(PrefilledEmail);
    }

    // A second tap, while the first one is at work, neither sends anything nor closes what comes next.
    public void DispatchCloseAction() => InvokeIfNotBusy(CloseAction);
    public void DispatchSendAction() => InvokeIfNotBusy(() => SendAction?.Invoke(NameInput?.InputText ?? "", EmailInput?.InputText ?? "", NotesInput?.InputText ?? ""));

    protected override void Destroyed()
    {
        base.Destroyed();
        (CloseAction, SendAction) = (null, null);
    }
}

/// <summary>Tells parents that their request to delete the account has been sent.</summary>
[ReferenceableView]
public sealed class AccountRequestDeletionCompleteView : ActionView;
