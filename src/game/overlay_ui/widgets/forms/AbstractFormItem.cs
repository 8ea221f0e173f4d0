using Stagehand.UI;

namespace DezoStore;

/// <summary>
/// One thing to fill in, on a form whose <see cref="FormInputNavigation"/> hears who has the focus. It stands beside the control
/// and knows whether what was entered will do.
/// </summary>
public abstract partial class AbstractFormItem : Component
{
    [SceneData, Find] internal partial Control? m_Item { get; set; }

    public event Action<AbstractFormItem>? OnFocus;
    public event Action<AbstractFormItem>? OnFocusLost;

    public Control? Item => m_Item;

    public bool IsItemFocused { get; set; }

    /// <summary>Whether the form still has to make room for the item. Set by one that has grown while it was focused.</summary>
    public bool RequestKeyboardShiftReposition { get; set; }

    public bool IsItemValid => Validate();

    /// <summary>Whether the form moves so that a keyboard on the screen doesn't cover it.</summary>
    public abstract bool RequiresKeyboardViewShift { get; }

    public abstract void ForceActivateItem();
    public abstract void ForceDeactivateItem();
    public abstract void Repaint();
    public abstract bool Validate();

    protected abstract void OnWillDestroy();

    protected void DispatchOnFocus()
    {
        IsItemFocused = true;
        OnFocus?.Invoke(this);
    }

    protected void DispatchOnFocusLost()
    {
        IsItemFocused = false;
        OnFocusLost?.Invoke(this);
    }

    protected override void Destroyed()
    {
        StopAllRoutines();
        OnWillDestroy();
        (OnFocus, OnFocusLost) = (null, null);
    }
}
