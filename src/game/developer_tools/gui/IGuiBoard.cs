namespace DezoDebug;

/// <summary>
/// What <see cref="Gui"/> writes on. Everything comes anew in each frame, and whatever is pressed answers in the next one. Things
/// are told apart by where they come in their group, so a button may change its text while it is held.
/// </summary>
public interface IGuiBoard : IDisposable
{
    void Label(string text, GuiStyle style, float width);
    bool Button(string text, GuiStyle style, float width);

    /// <summary>A button in a place of its own, counted from the upper left corner of its window.</summary>
    bool Button(string text, GuiStyle style, in Rect place);
    bool Toggle(string text, bool isOn, GuiStyle style, float width);
    float Slider(float value, float min, float max, float width);
    string Field(string text, float width);
    int List(IReadOnlyList<string> entries, int selected, GuiStyle style, float width);

    void Space(float size);

    /// <summary>Takes what is left of a row, together with the others of its kind.</summary>
    void FlexibleSpace();

    /// <summary>How large a text comes out.</summary>
    Vector2 Measure(string text, GuiStyle style);

    /// <summary>A row, column or box.</summary>
    void Begin(GuiGroup group);
    void BeginIndent(float width);
    void BeginTint(Color color);
    void BeginEnabled(bool isEnabled);

    /// <summary>The position is how far it has been scrolled; whoever changes it scrolls.</summary>
    void BeginScroll(ref Vector2 position);

    /// <summary>A part of the screen, counted from its upper left corner.</summary>
    void BeginArea(string name, in Rect area, bool isBox);

    /// <summary>The same, which can be dragged.</summary>
    void BeginWindow(int number, string title, ref Rect area);
    void End(GuiGroup group);

    /// <summary>Drawn on the window that is open, in pixels of the screen from its lower left corner.</summary>
    void Line(Vector2 from, Vector2 to, Color color);
    void Quad(in Rect area, Color color);
}
