namespace Stagehand.UI;

public enum ControlState { Normal, Pressed, Disabled }

/// <summary>
/// Something to use: it knows whether it can be used, is pressed, or has the keys. How it looks then is the matter of another
/// component, such as a <see cref="ControlLook"/>.
/// </summary>
public abstract partial class Control : Component, IPointerDown, IPointerUp
{
    bool m_IsAllowed;
    (int, int) m_AskedAt = (-1, -1);
    bool m_IsPressed;

    [SceneData] public bool IsInteractable { get; set; } = true;

    /// <summary>
    /// Whether the control can be reached with a keyboard. Off for what only fingers need, such as the empty space beside a list.
    /// </summary>
    [SceneData] public bool TakesFocus { get; set; } = true;

    /// <summary>Whether the control can be used; false also while a <see cref="CanvasGroup"/> above forbids it.</summary>
    public bool CanBeUsed
    {
        get
        {
            if (!IsOn || !IsInteractable)
                return false;
            (int, int) now = (CanvasUpdates.Current.StructureVersion, Transform.TreeVersion);
            if (m_AskedAt != now)
                (m_AskedAt, m_IsAllowed) = (now, CanvasGroup.Allows(SceneObject));
            return m_IsAllowed;
        }
    }

    public ControlState State => !CanBeUsed ? ControlState.Disabled : m_IsPressed ? ControlState.Pressed : ControlState.Normal;

    /// <summary>Whether the control gets what is typed.</summary>
    public bool IsFocused => EventSystem.Current?.Focused == SceneObject;

    /// <summary>Gives the control the keys: it gets what is typed.</summary>
    public virtual void Select()
    {
        if (EventSystem.Current is { } system && CanBeUsed)
            system.Focused = SceneObject;
    }

    public virtual void PointerDown(PointerEvent pointer) => m_IsPressed = CanBeUsed;
    public virtual void PointerUp(PointerEvent pointer) => m_IsPressed = false;

    protected override void Enabled() => Transform.NeedRectangle();

    protected override void Disabled()
    {
        m_IsPressed = false;
        if (IsFocused)
            EventSystem.Current!.Focused = null;
    }

    /// <summary>Called when what is typed comes here from now on.</summary>
    protected internal virtual void GainFocus() { }
    protected internal virtual void LoseFocus() { }
}
