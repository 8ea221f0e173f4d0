using Stagehand.UI;

namespace DezoStore;

/// <summary>A form with an address and a password.</summary>
public abstract partial class AccountCredentialsView : AbstractAccountFormView
{
    [SceneData] internal partial Label? TitleText { get; set; }
    [SceneData] internal partial Button? BackButton { get; set; }
    [SceneData] internal partial Button? CloseButton { get; set; }
    [SceneData] internal partial AbstractFormInput? EmailInput { get; set; }
    [SceneData] internal partial AbstractFormInput? PasswordInput { get; set; }

    public Action? CloseAction { get; set; }
    public Action? SignInAction { get; set; }

    /// <summary>The address that stands in its field after the next repaint.</summary>
    public string? PrefilledEmail { get; set; }
    public string? PrefilledPassword { get; set; }

    protected override Action? EscapeAction => BackAction ?? CloseAction;

    public virtual string EmailAddress => EmailInput?.InputText ?? "";
    public virtual string Password => PasswordInput?.InputText ?? "";

    /// <summary>Has the form show everything that it can offer.</summary>
    public override void InitializeDummyValues()
    {
        base.InitializeDummyValues();
        BackAction = CloseAction = SignInAction = static () => { };
    }

    public override void Repaint()
    {
        base.Repaint();
        EmailInput?.Prefill(PrefilledEmail);
        PasswordInput?.Prefill(PrefilledPassword);
        (PrefilledEmail, PrefilledPassword) = (null, null);

        TitleText?.Text = GetTitleText();
        BackButton?.Clicked = DispatchBackAction;
        BackButton?.SceneObject.IsActive = BackAction is not null;
        CloseButton?.Clicked = DispatchCloseAction;
        CloseButton?.SceneObject.IsActive = CloseAction is not null;
    }

    public void DispatchCloseAction() => InvokeIfNotBusy(CloseAction);

    protected abstract string GetTitleText();

    protected override void Destroyed()
    {
        base.Destroyed();
        (CloseAction, SignInAction) = (null, null);
    }
}
