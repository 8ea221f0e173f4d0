using System.Collections;

namespace DezoStore;

/// <summary>
/// Leads through the items of a form: Return goes to the next one, or back to one that isn't filled in well. While somebody writes,
/// the form stands so that a keyboard on the screen doesn't cover the field.
/// </summary>
public sealed partial class FormInputNavigation : Component
{
    /// <summary>Where in the free part of the screen a field stands. The numbers are stored.</summary>
    public enum KeyboardOpenAlignment { Top = 0, Center = 1, Bottom = 2 }

    /// <summary>One item, and where it stands while somebody writes in it.</summary>
    [SceneData]
    public readonly partial record struct FormFocusItem(AbstractFormItem? FormInputItem, KeyboardOpenAlignment Alignment = KeyboardOpenAlignment.Top, int Padding = 0);

    static readonly Wait s_Moment = Wait.Seconds(0.2f);

    /// <summary>The part of the view that moves up to make room for the keyboard, and down again to (0, 0).</summary>
    [SceneData] internal Transform? m_ShiftContentContainer;
    [SceneData] internal float m_TopPadding;
    [SceneData] internal float m_TransitionInDuration = 0.25f;
    [SceneData] internal float m_TransitionOutDuration = 0.25f;

    /// <summary>Whether the keyboard on the screen is asked not to repeat what is written.</summary>
    [SceneData] internal bool m_HideKeyboardInput;

    /// <summary>The items of the form, in the order in which they are filled in.</summary>
    [SceneData] internal FormFocusItem[] m_FormNavigationItems = [];
    [SceneData] internal AbstractViewAnimation? m_AdditionalUpAnimation;
    [SceneData] internal AbstractViewAnimation? m_AdditionalDownAnimation;
    View? m_View;
    Routine? m_ViewShiftRoutine;

    public Action? FormFocusGainedAction { get; set; }

    /// <summary>Called when the last item has lost the focus, and none has it.</summary>
    public Action? FormFocusLostAction { get; set; }

    public View? View => m_View = m_View.OrNull() ?? FindAbove<View>();

    public void ForceContentShiftDown()
    {
        m_ViewShiftRoutine?.Stop();
        m_ShiftContentContainer.OrNull()?.AnchoredPosition = default;
    }

    public FormFocusItem? GetFocusedFormItem()
    {
        foreach (FormFocusItem entry in m_FormNavigationItems)
        {
            if (entry.FormInputItem.OrNull() is { IsItemFocused: true })
                return entry;
        }
        return null;
    }

    public FormFocusItem? GetFormFocusForItem(AbstractFormItem item)
    {
        foreach (FormFocusItem entry in m_FormNavigationItems)
        {
            if (entry.FormInputItem == item)
                return entry;
        }
        return null;
    }

    public Rect GetTouchKeyboardRect(float canvasToScreen) => ScreenKeyboard.AreaOnCanvas(canvasToScreen);

    protected override void Start()
    {
        foreach (FormFocusItem entry in m_FormNavigationItems)
        {
            if (entry.FormInputItem.OrNull() is not { } item)
                continue;
            item.OnFocus += OnInputFieldFocused;
            item.OnFocusLost += OnInputFieldFocusLost;
        }
    }

    protected override void LateUpdate()
    {
        if (GetFocusedFormItem()?.FormInputItem is AbstractFormInput { NavigateToNextItemOnEnter: true } input
            && (Input.WentDown(KeyCode.Return) || Input.WentDown(KeyCode.KeypadEnter) || input.IsTouchScreenKeyboardDone))
        {
            input.TouchScreenKeyboardReference?.IsDone = false;
            StartRoutine(GoToNextItem());
        }
    }

    protected override void Destroyed()
    {
        StopAllRoutines();
        (FormFocusGainedAction, FormFocusLostAction) = (null, null);
        foreach (FormFocusItem entry in m_FormNavigationItems)
        {
            if (entry.FormInputItem.OrNull() is not { } item)
                continue;
            item.OnFocus -= OnInputFieldFocused;
            item.OnFocusLost -= OnInputFieldFocusLost;
        }
    }

    void OnInputFieldFocused(AbstractFormItem item)
    {
        if (m_HideKeyboardInput)
            ScreenKeyboard.Current?.HidesInput = true;
        m_ViewShiftRoutine?.Stop();
        m_ViewShiftRoutine = item.RequiresKeyboardViewShift && GetFormFocusForItem(item) is { FormInputItem: AbstractFormInput input } entry
            ? StartRoutine(ShiftUp(entry, input))
            : StartRoutine(ShiftDown());
        FormFocusGainedAction?.Invoke();
    }

    void OnInputFieldFocusLost(AbstractFormItem item)
    {
        if (GetFocusedFormItem() is not null)
            return;
        if (SceneObject.IsActiveInTree)
        {
            m_ViewShiftRoutine?.Stop();
            m_ViewShiftRoutine = StartRoutine(ShiftDown());
        }
        else
        {
            ForceContentShiftDown();
        }
        FormFocusLostAction?.Invoke();
    }

    IEnumerator GoToNextItem()
    {
        if (GetFocusedFormItem() is not { FormInputItem: AbstractFormInput item } entry)
            yield break;
        AbstractFormItem? next = item;
        if (item.IsItemValid)
        {
            item.ForceDeactivateItem();
            int at = Array.IndexOf(m_FormNavigationItems, entry);
            if (at == m_FormNavigationItems.Length - 1)
                yield break;
            next = m_FormNavigationItems[at + 1].FormInputItem;
        }
        // The end of this edit is told first. Any later, what is typed meanwhile would be lost.
        yield return Wait.EndOfFrame;
        if (next == item)
            item.OrNull()?.AskAgain();
        else
            next.OrNull()?.ForceActivateItem();
    }
}
