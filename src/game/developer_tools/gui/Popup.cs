namespace DezoDebug;

/// <summary>A list of which one entry is shown. It keeps what was selected, and says when that changes.</summary>
public sealed class Popup
{
    public delegate void SelectionChange(int oldValue, int newValue);

    string[] m_ListContent = [];
    int m_SelectedIndex;
    bool m_IsOpen;

    /// <summary>How wide and high the button is. Where it lies, its row decides.</summary>
    public Rect DrawRect { get; set; }

    /// <summary>What the button shows: the selected entry, as soon as there are any.</summary>
    public string ButtonContent { get; set; } = "";

    public GuiStyle? ButtonStyle { get; set; }
    public SelectionChange? OnSelectionDidChange { get; set; }

    /// <summary>Whether the list is open. A press elsewhere closes it.</summary>
    public bool IsOpen { get => m_IsOpen; set => m_IsOpen = value; }

    public int SelectedIndex
    {
        get => m_SelectedIndex;
        set
        {
            if (value == m_SelectedIndex)
                return;
            int old = m_SelectedIndex;
            m_SelectedIndex = value;
            ShowSelected();
            OnSelectionDidChange?.Invoke(old, value);
        }
    }

    /// <summary>The entries. A selection that the new ones don't have goes to their last.</summary>
    public string[] ListContent
    {
        get => m_ListContent;
        set
        {
            m_ListContent = value;
            SelectedIndex = Math.Clamp(m_SelectedIndex, 0, Math.Max(value.Length - 1, 0));
            ShowSelected();
        }
    }

    public static Popup Create(Rect rect, string buttonContent, string[] listContent, GuiStyle? buttonStyle = null) =>
        new() { DrawRect = rect, ButtonContent = buttonContent, ListContent = listContent, ButtonStyle = buttonStyle };

    /// <summary>Makes a list of the names of an enumeration.</summary>
    public static Popup Create<EnumType>(Rect rect, string buttonContent, GuiStyle? buttonStyle = null) =>
        Create(rect, buttonContent, EnumToGUIContent<EnumType>(), buttonStyle);

    /// <summary>The names of an enumeration, in the order of its values.</summary>
    public static string[] EnumToGUIContent<EnumType>() =>
        typeof(EnumType).IsEnum ? Enum.GetNames(typeof(EnumType)) : throw new ArgumentException("EnumType must be an enumerated type");

    /// <summary>Shows the list on the page that is being drawn.</summary>
    /// <returns>Which entry is selected now.</returns>
    public int Draw()
    {
        string[] shown = m_ListContent.Length > 0 ? m_ListContent : [ButtonContent];
        int selected = Gui.List(shown, Math.Min(m_SelectedIndex, shown.Length - 1), ref m_IsOpen, DrawRect.Width, ButtonStyle);
        if (m_ListContent.Length > 0)
            SelectedIndex = selected;
        else
            m_IsOpen = false;
        return m_SelectedIndex;
    }

    public int Draw(in Rect drawRect)
    {
        DrawRect = drawRect;
        return Draw();
    }

    /// <summary>Shows the list on a page that scrolls. When it is open it lies over everything, so it isn't cut off there.</summary>
    public int DrawInsideContainer(in Rect drawRect) => Draw(drawRect);

    void ShowSelected() => ButtonContent = m_SelectedIndex < m_ListContent.Length ? m_ListContent[m_SelectedIndex] : "";
}
