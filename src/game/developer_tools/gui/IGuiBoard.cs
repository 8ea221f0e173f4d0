namespace DezoDebug;

/// <summary>
/// What <see cref="Gui"/> writes on. Everything comes anew in each frame. Things are told apart by where they come in their group, so a
/// button may change its text while it is held. Where a value is handed over by reference, it is the caller's: the board changes it when
/// somebody moves, scrolls or opens the thing, and follows when the caller does.
/// </summary>
public interface IGuiBoard : IDisposable
{
    /// <summary>Whether a list is open. Then the next press anywhere picks from it or closes it.</summary>
    bool HasOpenList { get; }

    /// <summary>Whether the pointer is on something, or holds it.</summary>
    bool HasPointer { get; }

    void BeginFrame(in GuiFrame frame);
    void EndFrame();

    /// <summary>Puts the latest frame on the screen.</summary>
    void Draw();

    void Label(string text, GuiStyle style, float width);
    bool Button(string text, GuiStyle style, float width);

    /// <summary>A button in a place of its own, counted from the upper left corner of its window.</summary>
    bool Button(string text, GuiStyle style, in Rect place);
    bool Toggle(string text, bool isOn, GuiStyle style, float width);

    /// <summary>A toggle that looks like a line of text.</summary>
    bool Line(string text, bool isOn, GuiStyle style, float width);
    float Slider(float value, float min, float max, float width);
    string Field(string text, float width);
    int List(IReadOnlyList<string> entries, int selected, ref bool isOpen, GuiStyle style, float width);

    void Space(float size);

    /// <summary>Takes what is left of a row or column, together with the others of its kind.</summary>
    void FlexibleSpace();

    /// <summary>How large a text comes out, on one line.</summary>
    Vector2 Measure(string text, GuiStyle style);

    /// <summary>Begins a row, column or box.</summary>
    void Begin(GuiGroup group);
    void BeginIndent(float width);
    void BeginTint(Color color);
    void BeginEnabled(bool isEnabled);

    /// <summary>Begins a part that scrolls and takes the rest of the window, and answers where that is on the screen.</summary>
    Rect BeginScroll(ref Vector2 position);

    /// <summary>Begins a part of the screen, counted from its upper left corner.</summary>
    void BeginArea(string name, in Rect area, bool isBox);

    /// <summary>Begins a window, which can be dragged, and grows with what is in it.</summary>
    void BeginWindow(int number, string title, ref Rect area, Color? paper);
    void End(GuiGroup group);

    /// <summary>Draws a line on the window that is open, in pixels of the screen from its lower left corner.</summary>
    void Stroke(Vector2 from, Vector2 to, Color color);
    void Fill(in Rect area, Color color);
}
