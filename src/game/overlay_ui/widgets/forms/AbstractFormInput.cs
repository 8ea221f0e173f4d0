using System.Collections;
using Stagehand.UI;

namespace DezoStore;

/// <summary>A text to fill in. Its colours tell whether somebody writes in it, and afterwards whether the text will do.</summary>
public abstract partial class AbstractFormInput : AbstractFormItem
{
    /// <summary>How many seconds the next field may take to get the focus before the form hears that this one has lost it.</summary>
    const float FocusLossDelay = 0.2f;

    [SceneData] internal Graphic?[] m_TintGraphics = [];
    [SceneData] internal Color m_CaretColor;
    [SceneData] internal Color m_SelectionColor;
    [SceneData] internal Color m_PlaceholderDefaultColor;
    [SceneData] internal Color m_PlaceholderErrorColor;
    [SceneData] internal Color m_InputFieldDefaultColor;
    [SceneData] internal Color m_InputFieldErrorColor;
    [SceneData] internal Color m_TintGraphicsDefaultColor;
    [SceneData] internal Color m_TintGraphicsFocusColor;
    [SceneData] internal Color m_TintGraphicsErrorColor;

    /// <summary>Whether Return leads to the next item of the form.</summary>
    [SceneData] internal bool m_NavigateToNextItemOnEnter = true;
    bool m_PreviousInputFocusValue;
    Routine? m_DelayFocusLossRoutine;

    /// <summary>The last text that wouldn't do, while the field asks for a better one.</summary>
    string? m_RefusedText;

    /// <summary>The field to write in. It is there before the item has woken: views set texts while they are switched off.</summary>
    public InputField? InputField => Item as InputField;

    public Label? PlaceholderText => InputField?.Placeholder;

    public string InputText => InputField?.Text ?? "";

    public bool IsInputValid => ValidateInput(InputText);
    public bool NavigateToNextItemOnEnter => m_NavigateToNextItemOnEnter;
    public override bool RequiresKeyboardViewShift => true;

    /// <summary>The device's own keyboard, once the field has opened it.</summary>
    public ScreenKeyboard? TouchScreenKeyboardReference => InputField is { IsFocused: true } ? ScreenKeyboard.Current : null;
    public bool IsTouchScreenKeyboardDone => TouchScreenKeyboardReference is { IsDone: true };

    public virtual float GetInputHeight() => InputField?.Transform.Rect.Height ?? 0;

    public override bool Validate() => ValidateInput(InputText);

    /// <summary>Gives the field the focus. The form hears of it at once, so that it doesn't believe that nobody writes any more.</summary>
    public override void ForceActivateItem()
    {
        InputField?.Activate();
        FollowFocus();
    }

    public override void ForceDeactivateItem() => InputField?.Deactivate();

    /// <summary>Gives the field back to whoever has left it with a text that won't do, and shows it as wrong until it will. Unwarned, a parent writes the password here.</summary>
    public void AskAgain()
    {
        ForceActivateItem();
        ForceValidationHighlightState();
        m_RefusedText = InputText;
    }

    /// <summary>Puts in what is known already. Without a text, what is there stays.</summary>
    public void Prefill(string? text)
    {
        if (!string.IsNullOrEmpty(text))
            InputField?.Text = text;
    }

    public void SetCaretToEnd() => InputField?.MoveCaretToEnd();

    /// <summary>Shows the field as if nobody had looked at its text yet.</summary>
    public void ResetValidationHighlightState() => SetStateColors(m_InputFieldDefaultColor, m_PlaceholderDefaultColor, m_TintGraphicsDefaultColor);

    /// <summary>Shows whether the text will do.</summary>
    public void ForceValidationHighlightState()
    {
        if (IsInputValid)
            ResetValidationHighlightState();
        else
            SetStateColors(m_InputFieldErrorColor, m_PlaceholderErrorColor, m_TintGraphicsErrorColor);
    }

    protected abstract bool ValidateInput(string text);

    protected virtual void OnInputFocused()
    {
        m_DelayFocusLossRoutine?.Stop();
        m_DelayFocusLossRoutine = null;
        ShowInUse();
        SetCaretToEnd();
        DispatchOnFocus();
    }

    protected virtual void OnInputFocusLost(string text)
    {
        IsItemFocused = false;
        m_RefusedText = null;
        // The field may have the focus again before the next frame.
        m_PreviousInputFocusValue = false;
        m_DelayFocusLossRoutine?.Stop();
        m_DelayFocusLossRoutine = null;
        if (SceneObject.IsActiveInTree)
            m_DelayFocusLossRoutine = StartRoutine(DelayDispatchFocusLost());
        else
            DelayDispatchFocusLostComplete();
    }

    protected virtual void OnInputFocusDidLose() { }

    private protected void ShowPlaceholder<T>(IReadOnlyDictionary<T, Func<string>> translations, T translation) where T : struct, Enum
    {
        if (translations.TryGetValue(translation, out Func<string>? text))
            PlaceholderText?.Text = text();
        else
            StoreContext.Store.Error($"The placeholder type {translation} does not have a corresponding translation set in the m_PlaceholderTextTranslations dictionary.", this);
    }

    protected override void Wake()
    {
        if (InputField is not { } field)
            return;
        (field.CaretColor, field.SelectionColor) = (m_CaretColor, m_SelectionColor);
        field.EditEnded += OnInputFocusLost;
        Repaint();
    }

    protected override void Update()
    {
        FollowFocus();
        if (m_RefusedText is null || m_RefusedText == InputText)
            return;
        m_RefusedText = IsInputValid ? null : InputText;
        if (m_RefusedText is null)
            ShowInUse();
    }

    /// <summary>Tells the form at once of a lost focus when the field is switched off: the form must not stay as if somebody still wrote.</summary>
    protected override void Disabled()
    {
        if (m_DelayFocusLossRoutine is not null && !SceneObject.IsActiveInTree && !SceneObject.IsMarkedForRemoval)
            DelayDispatchFocusLostComplete();
    }

    protected override void OnWillDestroy()
    {
        m_DelayFocusLossRoutine?.Stop();
        InputField?.EditEnded = null;
    }

    void FollowFocus()
    {
        bool isFocused = InputField is { IsFocused: true }, isNew = isFocused && !m_PreviousInputFocusValue;
        m_PreviousInputFocusValue = isFocused;
        if (isNew)
            OnInputFocused();
    }

    IEnumerator DelayDispatchFocusLost()
    {
        yield return Wait.Seconds(FocusLossDelay);
        // Whoever moves on to the next item waits as long, and may begin a little later.
        yield return null;
        DelayDispatchFocusLostComplete();
    }

    void DelayDispatchFocusLostComplete()
    {
        m_DelayFocusLossRoutine = null;
        ForceValidationHighlightState();
        OnInputFocusDidLose();
        DispatchOnFocusLost();
    }

    void ShowInUse() => SetStateColors(m_InputFieldDefaultColor, m_PlaceholderDefaultColor, m_TintGraphicsFocusColor);

    void SetStateColors(Color inputTextColor, Color placeholderTextColor, Color tintGraphicsColor)
    {
        InputField?.Label?.Color = inputTextColor;
        PlaceholderText?.Color = placeholderTextColor;
        foreach (Graphic? graphic in m_TintGraphics)
            graphic.OrNull()?.Color = tintGraphicsColor;
    }
}
