using System.Runtime.InteropServices;

namespace Stagehand;

/// <summary>Turns what was posted about keys and text into their state in each frame.</summary>
sealed class Keyboard
{
    static readonly int s_Count = Enum.GetValues<KeyCode>().Length;

    readonly bool[] m_Held = new bool[s_Count];
    readonly bool[] m_WentDown = new bool[s_Count];
    readonly bool[] m_ReleaseLater = new bool[s_Count];
    readonly List<(KeyInput Key, TextInput Text)> m_Posted = [];
    readonly List<Keystroke> m_Strokes = [];

    public string Composition { get; private set; } = "";
    public ReadOnlySpan<Keystroke> Strokes => CollectionsMarshal.AsSpan(m_Strokes);

    public bool IsHeld(KeyCode key) => m_Held[(int)key];
    public bool WentDown(KeyCode key) => m_WentDown[(int)key];

    public bool Take(KeyCode key)
    {
        bool wentDown = m_WentDown[(int)key];
        m_WentDown[(int)key] = false;
        return wentDown;
    }

    public void Post(in KeyInput input)
    {
        if (input.Key != KeyCode.None)
            m_Posted.Add((input, default));
    }

    public void Post(in TextInput input) => m_Posted.Add((default, input));

    public void LetGo()
    {
        m_Posted.Clear();
        for (int key = 0; key < s_Count; key++)
        {
            if (m_Held[key])
                Post(new KeyInput((KeyCode)key, false));
        }
        Post(new TextInput("", IsComposing: true));
    }

    public void BeginFrame()
    {
        m_Strokes.Clear();
        for (int key = 0; key < s_Count; key++)
        {
            m_WentDown[key] = false;
            m_Held[key] &= !m_ReleaseLater[key];
            m_ReleaseLater[key] = false;
        }
        int seen = 0;
        bool isForOthers = false;
        while (seen < m_Posted.Count && !isForOthers)
        {
            (KeyInput key, TextInput text) = m_Posted[seen++];
            if (text.Text is not null)
                Type(text);
            else
                Press(key);
            // These give the keys to another field, which sees what comes after them in the next frame.
            isForOthers = key is { IsDown: true, Key: KeyCode.Tab or KeyCode.Return or KeyCode.KeypadEnter };
        }
        m_Posted.RemoveRange(0, seen);
    }

    void Type(in TextInput input)
    {
        Composition = input.IsComposing ? input.Text : "";
        if (!input.IsComposing && input.Text.Length > 0)
            AddStroke(KeyCode.None, input.Text);
    }

    void Press(in KeyInput input)
    {
        int key = (int)input.Key;
        if (!input.IsDown)
        {
            // A key that was only tapped is still held in the frame that sees it.
            m_ReleaseLater[key] = m_WentDown[key];
            m_Held[key] &= m_WentDown[key];
            return;
        }
        m_WentDown[key] |= !input.IsRepeat;
        m_Held[key] = true;
        m_ReleaseLater[key] = false;
        AddStroke(input.Key, "");
    }

    // Where a letter needs AltGr, some systems report Control and Alt: on a Czech keyboard, @ is no wish to paste.
    void AddStroke(KeyCode key, string text) =>
        m_Strokes.Add(new(key, text, IsDown(KeyCode.Shift), IsDown(KeyCode.Control) && !IsDown(KeyCode.Alt), IsDown(KeyCode.Command)));

    bool IsDown(KeyCode key) => m_Held[(int)key] && !m_ReleaseLater[(int)key];
}
