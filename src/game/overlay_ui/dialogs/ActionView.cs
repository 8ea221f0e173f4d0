/*
 * Binds the buttons and labels of a dialog template to the actions and texts that a flow or a
 * subclass supplies. The parts come from the ActionViewBase on the same object, and each may be
 * absent. Repaint sets the texts, connects the buttons and then evens out their widths, so actions
 * are best set before it runs. UpdateImpl starts once the dialog has appeared and is stopped when
 * it is about to disappear.
 */
using System.Collections;
using Stagehand.UI;

namespace DezoStore;

/// <summary>
/// The one dialog of the layer over the scenes: a text, ways back and out, and up to two things to do. A flow sets the actions that it
/// wants; the others' buttons do nothing.
/// </summary>
public class ActionView : AnimatedView
{
    ActionViewBase? m_Parts;
    LayoutGroup? m_ContentLayout;
    Routine? m_Update;

    public Action? CloseAction { get; set; }
    public Action? PrimaryAction { get; set; }
    public Action? SecondaryAction { get; set; }

    /// <summary>A routine that runs while the dialog is open.</summary>
    public IEnumerator? UpdateImpl { get; set; }

    public Label? TitleText => Parts?.TitleText;
    public Label? BodyText => Parts?.BodyText;
    public Button? BackButton => Parts?.BackButton;
    public Button? CloseButton => Parts?.CloseButton;
    public Button? OverlayCloseButton => Parts?.OverlayCloseButton;
    public Button? PrimaryButton => Parts?.PrimaryButton;
    public Label? PrimaryButtonText => Parts?.PrimaryButtonText;
    public Button? SecondaryButton => Parts?.SecondaryButton;
    public Label? SecondaryButtonText => Parts?.SecondaryButtonText;
    public Color BodyTextHighlightColor => Parts?.BodyTextHighlightColor ?? default;

    /// <summary>
    /// Escape goes back where there is a way back, and closes the dialog only otherwise.
    /// </summary>
    protected override Action? EscapeAction => BackAction ?? CloseAction;
    protected LayoutGroup? ContentLayout => m_ContentLayout = m_ContentLayout.OrNull() ?? FindBelow<LayoutGroup>();

    /// <summary>
    /// The lookup is kept, and done again when OrNull finds nothing usable in the field.
    /// </summary>
    ActionViewBase? Parts => m_Parts = m_Parts.OrNull() ?? Find<ActionViewBase>();

    public override void Repaint()
    {
        base.Repaint();
        ApplyLocalization();
        // Handlers are bound to the dispatch methods, which read the action at the click.
        // Replacing one action by another therefore works at once, but an action set where there
        // was none needs a new Repaint to connect its button.
        BackButton?.Clicked = BackAction is null ? null : DispatchBackAction;
        if (BackAction is null)
            BackButton?.SceneObject.IsActive = false;
        CloseButton?.Clicked = CloseAction is null ? null : DispatchCloseAction;
        OverlayCloseButton?.Clicked = CloseAction is null ? null : DispatchCloseAction;
        PrimaryButton?.Clicked = PrimaryAction is null ? null : DispatchPrimaryAction;
        SecondaryButton?.Clicked = SecondaryAction is null ? null : DispatchSecondaryAction;
        // This has to follow ApplyLocalization, since the widths depend on the words.
        if (PrimaryButton is { } primary && SecondaryButton is { } secondary)
            MakeButtonsOfEqualWidth(primary, secondary);
    }

    public override void OnDidAppear(bool animated)
    {
        base.OnDidAppear(animated);
        if (UpdateImpl is { } update)
            m_Update = StartRoutine(update, nameof(UpdateImpl));
    }

    public override void OnWillDisappear(bool animated)
    {
        // An enumerator that has begun can't start over, so it is dropped with its routine. A flow
        // must set a new UpdateImpl before the dialog appears again.
        m_Update?.Stop();
        (m_Update, UpdateImpl) = (null, null);
        base.OnWillDisappear(animated);
    }

    public void DispatchCloseAction() => InvokeIfNotBusy(CloseAction);
    public void DispatchPrimaryAction() => InvokeIfNotBusy(PrimaryAction);
    public void DispatchSecondaryAction() => InvokeIfNotBusy(SecondaryAction);

    /// <summary>Sets the texts of the dialog. Where a getter has nothing to say, the template's own text stays.</summary>
    protected virtual void ApplyLocalization()
    {
        Apply(GetTitleText(), SetTitleText);
        Apply(GetBodyText(), SetBodyText);
        Apply(GetPrimaryButtonText(), SetPrimaryButtonText);
        Apply(GetSecondaryButtonText(), SetSecondaryButtonText);

        static void Apply(string? text, Action<string> set)
        {
            // An empty text counts as none, so a getter can't blank a label; calling the setter
            // directly can.
            if (!string.IsNullOrEmpty(text))
                set(text);
        }
    }

    protected virtual string? GetTitleText() => null;
    protected virtual string? GetBodyText() => null;
    protected virtual string? GetPrimaryButtonText() => null;
    protected virtual string? GetSecondaryButtonText() => null;

    public virtual void SetTitleText(string text) => TitleText?.Text = text;
    public virtual void SetBodyText(string text) => BodyText?.Text = TextUtil.ReplaceBoldInString(text, BodyTextHighlightColor, true) ?? "";
    public virtual void SetPrimaryButtonText(string text) => PrimaryButtonText?.Text = text;
    public virtual void SetSecondaryButtonText(string text) => SecondaryButtonText?.Text = text;

    protected override void Destroyed()
    {
        base.Destroyed();
        foreach (Button? button in (ReadOnlySpan<Button?>)[BackButton, CloseButton, OverlayCloseButton, PrimaryButton, SecondaryButton])
            button?.Clicked = null;
        CloseAction = null;
        PrimaryAction = null;
        SecondaryAction = null;
    }

    /// <summary>Makes all buttons as wide as the widest. The narrower ones get more room beside their words.</summary>
    protected void MakeButtonsOfEqualWidth(params ReadOnlySpan<Button> buttons)
    {
        // Without a layout group there is nothing to measure by, and the buttons keep their
        // widths.
        if (ContentLayout is not { } content)
            return;
        // Room left from an earlier Repaint must go before measuring, or it would count as part of
        // the words' width.
        foreach (Button button in buttons)
            SetSides(button, 0);
        // The layout is worked out right now, because the loop below reads the new widths.
        Layout.Rebuild(content.Transform);
        float widest = 0;
        foreach (Button button in buttons)
            widest = Math.Max(widest, button.Transform.SizeDelta.X);
        // Half of what is missing goes on each side, rounded up to whole units. With widths of 161
        // and 100, the narrower gets 31 on both sides and ends at 162, so the widths can differ by
        // a little.
        foreach (Button button in buttons)
            SetSides(button, MathF.Ceiling((widest - button.Transform.SizeDelta.X) * 0.5f));

        static void SetSides(Button button, float room)
        {
            if (button.Find<LayoutGroup>() is { } group)
                group.Padding = group.Padding with { Left = room, Right = room };
        }
    }
}
