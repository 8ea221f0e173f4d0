namespace DezoDebug;

/// <summary>
/// What the pages and windows of the panel are written with, in their drawing callbacks. Each call shows something, and answers what has
/// become of it: <c>if (Gui.Button("Erase")) ...</c>. What one call shows lies below what the call before it has shown; in a
/// <see cref="Row"/> it lies to the right of that.
/// </summary>
public static class Gui
{
    static readonly PerSession<Pass> s_Pass = new(static () => new Pass());

    public static GuiSkin Skin => s_Pass.Value.Skin;

    public static void Label(string text, float width = 0, GuiStyle? style = null) => Board.Label(text, style ?? Skin.Label, width);

    public static bool Button(string text, float width = 0, GuiStyle? style = null) => Board.Button(text, style ?? Skin.Button, width);

    /// <summary>A button in a place of its own, counted from the upper left corner of its window.</summary>
    public static bool Button(string text, in Rect place, GuiStyle? style = null) => Board.Button(text, style ?? Skin.Button, place);

    /// <summary>A button that can be on or off. Answers whether it is on now.</summary>
    public static bool Toggle(string text, bool isOn, float width = 0, GuiStyle? style = null) =>
        Board.Toggle(text, isOn, style ?? Skin.Button, width);

    /// <summary>A toggle that looks like a line of text, for lists of many.</summary>
    public static bool Line(string text, bool isOn, float width = 0, GuiStyle? style = null) => Board.Line(text, isOn, style ?? Skin.Label, width);

    public static float Slider(float value, float min, float max, float width = 0) => Board.Slider(value, min, max, width);

    /// <summary>A line that can be typed into.</summary>
    public static string Field(string text, float width = 0) => Board.Field(text, width);

    /// <summary>
    /// Shows the selected entry, and all of them when it is pressed. A <see cref="Popup"/> also keeps what was selected.
    /// </summary>
    public static int List(IReadOnlyList<string> entries, int selected, ref bool isOpen, float width = 0, GuiStyle? style = null) =>
        Board.List(entries, selected, ref isOpen, style ?? Skin.Button, width);

    public static void Space(float size) => Board.Space(size);

    /// <summary>Takes what is left of a row: what follows lies at its right end.</summary>
    public static void FlexibleSpace() => Board.FlexibleSpace();

    public static Vector2 Measure(string text, GuiStyle? style = null) => Board.Measure(text, style ?? Skin.Label);

    public static GuiScope Row() => Begin(GuiGroup.Row);
    public static GuiScope Column() => Begin(GuiGroup.Column);

    /// <summary>A column with a frame.</summary>
    public static GuiScope Box() => Begin(GuiGroup.Box);

    public static GuiScope Indent(float width)
    {
        Board.BeginIndent(width);
        return Opened(GuiGroup.Indent);
    }

    /// <summary>A group in which all colours are multiplied by this one.</summary>
    public static GuiScope Tint(Color color)
    {
        Board.BeginTint(color);
        return Opened(GuiGroup.Tint);
    }

    /// <summary>A group whose contents can be pressed, or can't. Within one where they can't, nothing can be pressed.</summary>
    public static GuiScope Enabled(bool isEnabled)
    {
        Board.BeginEnabled(isEnabled);
        return Opened(GuiGroup.Enabled);
    }

    /// <summary>A part that scrolls, and takes the rest of the window. The position is the caller's to keep.</summary>
    public static GuiScope Scroll(ref Vector2 position) => Scroll(ref position, out _);

    /// <param name="area">Where the part that scrolls lies, in the panel's units from the upper left corner of the screen.</param>
    public static GuiScope Scroll(ref Vector2 position, out Rect area)
    {
        area = Board.BeginScroll(ref position);
        return Opened(GuiGroup.Scroll);
    }

    /// <summary>A part of the screen, counted from its upper left corner in the panel's units.</summary>
    public static GuiScope Area(string name, in Rect area, bool isBox = false)
    {
        Board.BeginArea(name, area, isBox);
        return Opened(GuiGroup.Area);
    }

    /// <summary>A window that can be dragged. The caller keeps where it is.</summary>
    public static GuiScope Window(int number, string title, ref Rect area, Color? paper = null)
    {
        Board.BeginWindow(number, title, ref area, paper);
        return Opened(GuiGroup.Window);
    }

    /// <summary>A line on the window that is open, in pixels of the screen from its lower left corner.</summary>
    public static void Stroke(Vector2 from, Vector2 to, Color color) => Board.Stroke(from, to, color);

    /// <summary>A filled rectangle on the window that is open, in pixels of the screen from its lower left corner.</summary>
    public static void Fill(in Rect area, Color color) => Board.Fill(area, color);

    internal static IGuiBoard Board =>
        s_Pass.Value.Board ?? throw new EngineException("Only the drawing callbacks of the panel's pages and windows can use Gui.");

    /// <summary>Runs a drawing callback. If it fails, that is logged, the groups that it left open are closed, and the rest of the panel is drawn all the same.</summary>
    internal static void Guard(Action draw, object? context)
    {
        int depth = s_Pass.Value.Open.Count;
        Log.Guard(draw, context);
        EndTo(depth);
    }

    internal static void BeginPass(IGuiBoard board, in GuiFrame frame)
    {
        board.BeginFrame(frame);
        (s_Pass.Value.Board, s_Pass.Value.Skin) = (board, frame.Skin);
    }

    internal static void EndPass()
    {
        EndTo(0);
        Board.EndFrame();
        s_Pass.Value.Board = null;
    }

    internal static void EndTo(int depth)
    {
        List<GuiGroup> open = s_Pass.Value.Open;
        while (open.Count > depth)
        {
            Board.End(open[^1]);
            open.RemoveAt(open.Count - 1);
        }
    }

    static GuiScope Begin(GuiGroup group)
    {
        Board.Begin(group);
        return Opened(group);
    }

    static GuiScope Opened(GuiGroup group)
    {
        List<GuiGroup> open = s_Pass.Value.Open;
        open.Add(group);
        return new(open.Count - 1);
    }

    sealed class Pass
    {
        public readonly List<GuiGroup> Open = [];
        public IGuiBoard? Board;
        public GuiSkin Skin = new();
    }
}
