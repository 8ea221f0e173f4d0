namespace Stagehand;

/// <summary>The keys that the game can ask for, by what is printed on them. Left and right ones of a pair count as one.</summary>
public enum KeyCode
{
    None,
    /// <summary>The Escape key, and the back button of a phone.</summary>
    Escape,
    Return, KeypadEnter, Tab, Space, Backspace, Delete,
    Left, Right, Up, Down, Home, End, PageUp, PageDown,
    Comma, Period,
    Shift, Control, Alt, Command,
    A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z,
    Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
    F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12,
}

/// <summary>What a keyboard, a script or a test tells about a key. A key that stays down repeats.</summary>
public readonly record struct KeyInput(KeyCode Key, bool IsDown, bool IsRepeat = false);

/// <summary>Written text, as the system's input method gives it: finished, or still being composed and underlined.</summary>
public readonly record struct TextInput(string Text, bool IsComposing = false);

/// <summary>
/// One step of typing: some text, or a key that was pressed or repeats, with the modifiers of that moment. A text field that
/// goes through them in order can't mix up letters and deletions, however many came in one frame.
/// </summary>
public readonly record struct Keystroke(KeyCode Key, string Text, bool Shift, bool Control, bool Command);
