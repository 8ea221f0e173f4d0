/*
 * Lets a drop-down list take part in a form by translating open and closed into focus gained and
 * lost. Calls from code report the focus themselves; Update compares IsItemFocused with the list
 * each frame and reports what the player did. A changed value also counts as leaving the item.
 */
using Stagehand.UI;

namespace DezoStore;

/// <summary>A choice to make. It has the focus for as long as its list is open.</summary>
public sealed partial class DropDownFormItem : AbstractFormItem
{
    List<string> m_DropdownOptions = [];

    public List<string> OptionItems
    {
        get => m_DropdownOptions;
        set
        {
            m_DropdownOptions = value;
            Dropdown?.SetOptions(value.Select(static option => new DropDownOption(option)));
        }
    }

    /// <summary>The option that is chosen; empty when none is.</summary>
    public string SelectedItemString => Validate() ? m_DropdownOptions[SelectedItemInt] : "";
    /// <summary>
    /// Without a drop-down this is -1, which Validate refuses, so SelectedItemString never indexes
    /// the options with it.
    /// </summary>
    public int SelectedItemInt => Dropdown?.Value ?? -1;
    public override bool RequiresKeyboardViewShift => false;

    DropDown? Dropdown => Item as DropDown;

    public override void ForceActivateItem()
    {
        // Reported before the list opens, so Update finds the item focused already and doesn't
        // report it twice.
        DispatchOnFocus();
        // So that the keys go to its list.
        Dropdown?.Select();
        Dropdown?.Open();
    }

    public override void ForceDeactivateItem()
    {
        DispatchOnFocusLost();
        Dropdown?.Close();
    }

    public void SetItemAsFocused() => DispatchOnFocus();
    public void SetItemAsUnFocused() => DispatchOnFocusLost();

    public override void Repaint() { }

    /// <summary>
    /// With three options, 0 to 2 will do; with none, nothing does.
    /// </summary>
    public override bool Validate() => SelectedItemInt >= 0 && SelectedItemInt < m_DropdownOptions.Count;

    protected override void Wake() => Dropdown?.ValueChanged += OnDropdownValueChanged;

    protected override void Update()
    {
        bool isOpen = Dropdown is { IsOpen: true };
        // Catches a list that was closed without a new choice, for which OnDropdownValueChanged
        // may not have run.
        if (IsItemFocused && !isOpen)
            DispatchOnFocusLost();
        else if (!IsItemFocused && isOpen)
            DispatchOnFocus();
    }

    protected override void OnWillDestroy() => Dropdown?.ValueChanged -= OnDropdownValueChanged;

    void OnDropdownValueChanged(int selectedIndex) => DispatchOnFocusLost();
}
