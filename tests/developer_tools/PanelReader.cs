using DezoDebug;

namespace Tests.DeveloperTools;

/// <summary>Reads the panel without a window, and presses what is on it by its text.</summary>
sealed class PanelReader : IGuiBoard
{
    readonly List<string> m_Texts = [];
    readonly List<GuiGroup> m_Open = [];
    (string Text, string? Entry)? m_Wish;
    int m_Disabled;

    /// <summary>All that was written in the latest frame, in order.</summary>
    public IReadOnlyList<string> Texts => m_Texts;

    /// <summary>The texts of what nobody can press in the latest frame.</summary>
    public List<string> Disabled { get; } = [];

    /// <summary>The windows of the latest frame by their numbers, in the order in which they were drawn, with where they were put.</summary>
    public Dictionary<int, Rect> Windows { get; } = [];

    /// <summary>Moves the window of that number when it is next drawn.</summary>
    public (int Number, Vector2 To)? Drag { get; set; }

    public bool HasOpenList => false;
    public bool HasPointer => false;

    /// <summary>Presses what has that text, in the next frame.</summary>
    /// <param name="entry">For a list: what to choose in it.</param>
    public void Press(string text, Action tick, string? entry = null)
    {
        m_Wish = (text, entry);
        tick();
        Assert.True(m_Wish is null, $"Nobody can press '{text}' here: {string.Join(" | ", m_Texts)}");
    }

    public void BeginFrame(in GuiFrame frame)
    {
        Assert.Empty(m_Open);
        m_Texts.Clear();
        Disabled.Clear();
        Windows.Clear();
    }

    public void EndFrame() => Assert.Empty(m_Open);
    public void Draw() { }
    public void Dispose() { }

    public void Label(string text, GuiStyle style, float width) => m_Texts.Add(text);
    public bool Button(string text, GuiStyle style, float width) => IsPressed(text);
    public bool Button(string text, GuiStyle style, in Rect place) => IsPressed(text);
    public bool Toggle(string text, bool isOn, GuiStyle style, float width) => IsPressed(text) != isOn;
    public bool Line(string text, bool isOn, GuiStyle style, float width) => IsPressed(text) != isOn;
    public float Slider(float value, float min, float max, float width) => value;

    public string Field(string text, float width)
    {
        string? typed = m_Wish?.Entry;
        return IsPressed(text) ? typed ?? text : text;
    }

    public int List(IReadOnlyList<string> entries, int selected, ref bool isOpen, GuiStyle style, float width)
    {
        string? entry = m_Wish?.Entry;
        return IsPressed(entries[selected]) ? entries.ToList().IndexOf(entry!) : selected;
    }

    public void Space(float size) { }
    public void FlexibleSpace() { }
    public Vector2 Measure(string text, GuiStyle style) => new(text.Length * 10, 20);

    public void Begin(GuiGroup group) => m_Open.Add(group);
    public void BeginIndent(float width) => m_Open.Add(GuiGroup.Indent);
    public void BeginTint(Color color) => m_Open.Add(GuiGroup.Tint);

    public void BeginEnabled(bool isEnabled)
    {
        m_Open.Add(GuiGroup.Enabled);
        if (!isEnabled || m_Disabled > 0)
            m_Disabled++;
    }

    public Rect BeginScroll(ref Vector2 position)
    {
        m_Open.Add(GuiGroup.Scroll);
        return default;
    }

    public void BeginArea(string name, in Rect area, bool isBox) => m_Open.Add(GuiGroup.Area);

    public void BeginWindow(int number, string title, ref Rect area, Color? paper)
    {
        if (Drag is { } drag && drag.Number == number)
            (area, Drag) = (new(drag.To, area.Size), null);
        Windows[number] = area;
        m_Open.Add(GuiGroup.Window);
        m_Texts.Add(title);
    }

    public void End(GuiGroup group)
    {
        Assert.Equal(m_Open[^1], group);
        m_Open.RemoveAt(m_Open.Count - 1);
        if (group == GuiGroup.Enabled && m_Disabled > 0)
            m_Disabled--;
    }

    public void Stroke(Vector2 from, Vector2 to, Color color) { }
    public void Fill(in Rect area, Color color) { }

    bool IsPressed(string text)
    {
        m_Texts.Add(text);
        if (m_Disabled > 0)
            Disabled.Add(text);
        if (m_Wish?.Text != text || m_Disabled > 0)
            return false;
        m_Wish = null;
        return true;
    }
}
