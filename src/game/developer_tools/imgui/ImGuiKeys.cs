using ImGuiNET;

namespace DezoDebug;

/// <summary>Hands what is typed to the field that is being edited.</summary>
sealed class ImGuiKeys
{
    bool m_IsTyping;

    /// <summary>Where the field is that is being edited, in the panel's units; set anew in each frame.</summary>
    public Rect? Field { get; set; }

    public void Read(ImGuiIOPtr io)
    {
        if (!m_IsTyping)
            return;
        foreach (Keystroke stroke in Input.Typing)
        {
            if (stroke.Text != "")
                io.AddInputCharactersUTF8(stroke.Text);
            if (KeyOf(stroke.Key) is not { } key)
                continue;
            io.AddKeyEvent(ImGuiKey.ImGuiMod_Shift, stroke.Shift);
            io.AddKeyEvent(ImGuiKey.ImGuiMod_Ctrl, stroke.Control);
            io.AddKeyEvent(key, true);
            io.AddKeyEvent(key, false);
        }
    }

    /// <summary>Calls for the keyboard of the screen when a field is being edited, and sends it away afterwards.</summary>
    public void ShowWhereToType(in GuiFrame frame)
    {
        if (Field is { } field)
            Input.TextArea = new(new Vector2(field.X, frame.Screen.Y / frame.Scale - field.Max.Y) * frame.Scale, field.Size * frame.Scale);
        else if (m_IsTyping)
            Input.TextArea = null;
        m_IsTyping = Field is not null;
        Field = null;
    }

    static ImGuiKey? KeyOf(KeyCode key) => key switch
    {
        KeyCode.Backspace => ImGuiKey.Backspace,
        KeyCode.Delete => ImGuiKey.Delete,
        KeyCode.Left => ImGuiKey.LeftArrow,
        KeyCode.Right => ImGuiKey.RightArrow,
        KeyCode.Home => ImGuiKey.Home,
        KeyCode.End => ImGuiKey.End,
        KeyCode.Return or KeyCode.KeypadEnter => ImGuiKey.Enter,
        KeyCode.Escape => ImGuiKey.Escape,
        KeyCode.A => ImGuiKey.A,
        _ => null,
    };
}
