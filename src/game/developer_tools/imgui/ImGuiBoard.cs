/*
 * Turns the calls of Gui into ImGui's items and drawing. BeginFrame takes in size, colours and
 * input, the calls in between lay things out, EndFrame makes the triangles, and Draw puts them on
 * the screen. Groups form a stack, and a thing needs an open one, which gives it its number. A row
 * is drawn before its full length and height are known, so both are measured for the next frame,
 * and a new layout settles one frame late. Scrolls, windows and lists are compared with their last
 * state to tell the caller's changes from the user's.
 */
using System.Runtime.InteropServices;
using ImGuiNET;

namespace DezoDebug;

/// <summary>
/// Writes with ImGui: it knows what is pressed and dragged, and makes triangles of everything. All lengths are in the panel's units, so
/// that a scale only means larger letters and more pixels.
/// </summary>
sealed unsafe class ImGuiBoard : IGuiBoard
{
    const float Gap = 6, BarWidth = 18;

    /// <summary>The farthest that a page can be scrolled, in the panel's units. ImGui counts in whole numbers there.</summary>
    const float FarthestScroll = 1 << 24;

    /// <summary>How far a press has to move to be a drag, in the panel's units.</summary>
    const float DragDistance = 8;

    readonly nint m_Context;
    readonly ImGuiFonts m_Fonts;
    readonly ImGuiPicture m_Picture = new();
    readonly ImGuiKeys m_Keys = new();
    readonly ImGuiText m_Text = new();
    /// <summary>
    /// The innermost group is last. Group is a struct, so a change has to go through a reference
    /// into the list; a copy would lose it.
    /// </summary>
    readonly List<Group> m_Groups = [];
    /// <summary>
    /// Each entry is already multiplied by those before it. The white one at the bottom stays, so
    /// there is a last entry outside of any tint.
    /// </summary>
    readonly List<Color> m_Tints = [Color.White];

    // What a caller was last told of his own value. One that differs has been changed by him.
    readonly Dictionary<uint, Rect> m_ToldPlaces = [];
    readonly Dictionary<uint, Vector2> m_ToldScrolls = [];

    /// <summary>How long the things in each group were in the frame before, and among how many flexible spaces the rest is shared.</summary>
    readonly Dictionary<uint, (float Length, int Shares)> m_Lengths = [];

    /// <summary>How high each row was in the frame before. Texts stand in the middle of it.</summary>
    readonly Dictionary<uint, float> m_Heights = [];

    /// <summary>
    /// The lists found open in this frame, and those of the frame before. The two sets change
    /// places in BeginFrame, so none is made anew.
    /// </summary>
    HashSet<uint> m_OpenLists = [], m_OpenListsBefore = [];

    GuiFrame m_Frame;
    /// <summary>
    /// The scrolling part in which the press began, or 0 for none.
    /// </summary>
    uint m_Dragged;
    /// <summary>
    /// Stays set after the finger is lifted, until the next press begins. Otherwise letting go at
    /// the end of a drag would press the button under the finger.
    /// </summary>
    bool m_IsDragging;

    /// <exception cref="DllNotFoundException">There is no ImGui for this machine.</exception>
    public ImGuiBoard()
    {
        m_Context = ImGui.CreateContext();
        // A new context doesn't become the current one if there is one already, and all that
        // follows, from the fonts to the style, works on the current one.
        ImGui.SetCurrentContext(m_Context);
        m_Fonts = new ImGuiFonts();
        ImGuiIOPtr io = ImGui.GetIO();
        // Where its windows are is the game's to remember, and no file appears beside the program.
        io.NativePtr->IniFilename = null;
        io.NativePtr->LogFilename = null;
        // Lets ImGui make meshes of more vertices than a 16-bit index can count. Whatever draws
        // them has to add the vertex offset of each command.
        io.BackendFlags |= ImGuiBackendFlags.RendererHasVtxOffset;
        ImGuiStylePtr style = ImGui.GetStyle();
        style.ItemSpacing = new(Gap);
        style.WindowPadding = new(8);
        style.ScrollbarSize = BarWidth;
        style.WindowRounding = 6;
        style.ChildRounding = 4;
        style.PopupRounding = 4;
        style.FrameRounding = 4;
        style.GrabRounding = 4;
        style.WindowMinSize = new(8);
        style.GrabMinSize = 20;
        style.FramePadding = new(5);
    }

    public bool HasOpenList => m_OpenLists.Count > 0;
    public bool HasPointer => ImGui.GetIO().WantCaptureMouse;

    /// <summary>What lies in a group: how it is laid out, and the number of its next thing.</summary>
    struct Group
    {
        public GuiGroup Kind;
        /// <summary>
        /// The key of the group in m_Lengths and m_Heights. It has to be the same in each frame, so
        /// it comes from ImGui's stack of numbers.
        /// </summary>
        public uint Id;
        public int Next;
        public Vector2 Start;
        /// <summary>
        /// How much space there was when the group was opened. Flexible spaces share what its
        /// things leave of it.
        /// </summary>
        public Vector2 Room;
        /// <summary>
        /// What the flexible spaces have taken in this frame. Close subtracts it, so that only the
        /// length of the other things is kept.
        /// </summary>
        public float Flexible;
        public int Shares;
        /// <summary>
        /// The highest thing so far. Close keeps it for the next frame if the group is a row.
        /// </summary>
        public float Height;
    }

    public void BeginFrame(in GuiFrame frame)
    {
        m_Frame = frame;
        (m_OpenLists, m_OpenListsBefore) = (m_OpenListsBefore, m_OpenLists);
        // Cleared only after the swap, so what was open in the last frame is still known to List.
        // HasOpenList is false from here until a list reports that it is open.
        m_OpenLists.Clear();
        ImGui.SetCurrentContext(m_Context);
        ImGuiIOPtr io = ImGui.GetIO();
        // In the panel's units: 1920 pixels at a scale of 2 are 960 units wide.
        io.DisplaySize = frame.Screen / frame.Scale;
        io.DeltaTime = (float)Clock.FrameLength;
        m_Fonts.Prepare(frame.Scale);
        ShowColors(frame.Skin);
        io.AddMousePosEvent(frame.Pointer.X, frame.Pointer.Y);
        io.AddMouseButtonEvent(0, frame.IsPressed);
        m_Keys.Read(io);
        // Takes in the events queued above, so size, fonts and input have to be ready by now. Only
        // after it does ImGui know whether the button went down in this frame.
        ImGui.NewFrame();
        if (ImGui.IsMouseClicked(ImGuiMouseButton.Left))
            (m_Dragged, m_IsDragging) = (0, false);
    }

    public void EndFrame()
    {
        ImGui.Render();
        m_Keys.ShowWhereToType(m_Frame);
    }

    public void Draw()
    {
        // Drawing comes apart from BeginFrame, and another context may have become current since.
        ImGui.SetCurrentContext(m_Context);
        m_Picture.Draw(ImGui.GetDrawData(), m_Fonts.Texture, m_Frame);
    }

    public void Label(string text, GuiStyle style, float width)
    {
        using ImGuiFonts.Use font = m_Fonts.Take(style);
        Next();
        Vector2 size = SizeOf(text, style, width, out float wrap), at = ImGui.GetCursorScreenPos();
        // A label grows to the height that its row had before, so that Write can centre it: a text
        // 15 high in a row of 25 begins 5 below the top. SizeOf has already reported the label's
        // own height, so the row can still become lower again.
        size.Y = MathF.Max(size.Y, m_Heights.GetValueOrDefault(m_Groups[^1].Id));
        // Takes up the room. Write only draws, and doesn't move ImGui's cursor.
        ImGui.Dummy(size);
        Write(text, style, at, size, wrap);
    }

    public bool Button(string text, GuiStyle style, float width) => Press(text, false, style, width, m_Frame.Skin.Key);

    public bool Button(string text, GuiStyle style, in Rect place)
    {
        // The cursor is put back afterwards, so that a button in its own place doesn't push along
        // the things that are laid out in turn.
        Vector2 cursor = ImGui.GetCursorPos();
        ImGui.SetCursorPos(place.Min);
        // In a group of its own the button doesn't care what came before.
        m_Groups.Add(new Group { Kind = GuiGroup.Column, Next = int.MinValue });
        // The height that Press reports goes to the borrowed group, so the row that is really open
        // doesn't grow.
        bool isPressed = Press(text, false, new GuiStyle(style) { FixedHeight = place.Height, IsCentered = true, Padding = 0 }, place.Width, m_Frame.Skin.Key);
        m_Groups.RemoveAt(m_Groups.Count - 1);
        ImGui.SetCursorPos(cursor);
        return isPressed;
    }

    /// <summary>
    /// The state is the caller's: a press turns round only the answer, and the button looks
    /// different once the caller hands the new value in.
    /// </summary>
    public bool Toggle(string text, bool isOn, GuiStyle style, float width) => Press(text, isOn, style, width, m_Frame.Skin.Key) ? !isOn : isOn;

    public bool Line(string text, bool isOn, GuiStyle style, float width) => Press(text, isOn, style, width, null) ? !isOn : isOn;

    public float Slider(float value, float min, float max, float width)
    {
        using ImGuiFonts.Use font = m_Fonts.Take(m_Frame.Skin.Button);
        // The label is the same for each slider, so it is the number that tells them apart.
        // Without it they would share one state and move together.
        ImGui.PushID(Next());
        ImGui.SetNextItemWidth(width > 0 ? width : ImGui.GetContentRegionAvail().X);
        ImGui.SliderFloat("##slider", ref value, min, max, "");
        // Asks about the last item, so it has to follow the slider directly.
        KeepFromScrolling();
        StretchRow(ImGui.GetItemRectSize().Y);
        ImGui.PopID();
        return value;
    }

    public string Field(string text, float width)
    {
        using ImGuiFonts.Use font = m_Fonts.Take(m_Frame.Skin.Button);
        ImGui.PushID(Next());
        ImGui.SetNextItemWidth(width > 0 ? width : ImGui.GetContentRegionAvail().X);
        ImGui.PushStyleColor(ImGuiCol.Text, m_Tints[^1] * m_Frame.Skin.Button.TextColor);
        ImGui.InputText("##field", ref text, 1024);
        ImGui.PopStyleColor();
        // While somebody types here, the keys have to know where the field is. EndFrame then lets
        // m_Keys show it.
        if (ImGui.IsItemActive())
            m_Keys.Field = Rect.FromMinMax(ImGui.GetItemRectMin(), ImGui.GetItemRectMax());
        KeepFromScrolling();
        StretchRow(ImGui.GetItemRectSize().Y);
        ImGui.PopID();
        return text;
    }

    /// <summary>
    /// There has to be at least one entry, and the selected index has to be among them. ImGui keeps
    /// for itself whether the popup is open, so the caller's value and the state of the last frame
    /// are compared: a caller's new true opens it, a new false closes it, and a press elsewhere,
    /// which ImGui handles, comes back as false.
    /// </summary>
    public int List(IReadOnlyList<string> entries, int selected, ref bool isOpen, GuiStyle style, float width)
    {
        const string Name = "list";
        bool isPressed = Press(entries[selected], isOpen, style, width, m_Frame.Skin.Key);
        // Read at once, because the popup below needs the place of the button, and the next item
        // would replace it.
        Vector2 corner = ImGui.GetItemRectMin(), size = ImGui.GetItemRectSize();
        // Press has already counted on, so this is the number after the button's. It gives each
        // list of a group a popup of its own.
        ImGui.PushID(m_Groups[^1].Next);
        uint id = ImGui.GetID(Name);
        bool wasOpen = m_OpenListsBefore.Contains(id);
        if (isPressed || (isOpen && !wasOpen))
            ImGui.OpenPopup(Name);
        ImGui.SetNextWindowPos(corner + new Vector2(0, size.Y));
        // At least as wide as the button, and at most as high as the screen.
        ImGui.SetNextWindowSizeConstraints(new(size.X, 0), new(float.MaxValue, m_Frame.Screen.Y / m_Frame.Scale));
        bool isShown = ImGui.BeginPopup(Name, ImGuiWindowFlags.NoMove);
        if (isShown)
        {
            // The entries are numbered from 0 in a group of their own, so they don't shift the
            // numbers of what follows the list on the page.
            m_Groups.Add(new Group { Kind = GuiGroup.Column });
            ImGui.PushStyleVar(ImGuiStyleVar.ItemSpacing, Vector2.Zero);
            for (int i = 0; i < entries.Count; i++)
            {
                // The 16 are the window's padding of 8 on both sides, so the entries end level
                // with the button.
                if (!Press(entries[i], i == selected, style, size.X - 16, null))
                    continue;
                selected = i;
                isShown = false;
            }
            if (!isShown || (wasOpen && !isOpen))
                ImGui.CloseCurrentPopup();
            ImGui.PopStyleVar();
            m_Groups.RemoveAt(m_Groups.Count - 1);
            ImGui.EndPopup();
        }
        ImGui.PopID();
        // Just opened by a press, the list has isOpen false and wasOpen false, which gives true.
        // Closed by the caller it has false and true, which gives false, although the popup was
        // still shown in this frame.
        isOpen = isShown && (isOpen || !wasOpen);
        if (isOpen)
            m_OpenLists.Add(id);
        return selected;
    }

    public void Space(float size)
    {
        Next();
        ImGui.Dummy(m_Groups[^1].Kind == GuiGroup.Row ? new(size, 0) : new(0, size));
    }

    public void FlexibleSpace()
    {
        Next();
        ref Group group = ref CollectionsMarshal.AsSpan(m_Groups)[^1];
        bool isRow = group.Kind == GuiGroup.Row;
        (float length, int shares) = m_Lengths.GetValueOrDefault(group.Id);
        // Shares what the other things left over in the last frame: in a row of 400 whose things
        // take 250, two spaces get 75 each. In its first frame a group has no measure yet, so its
        // spaces are 0. Things that are too long give 0 too.
        float size = shares > 0 ? MathF.Max(((isRow ? group.Room.X : group.Room.Y) - length) / shares, 0) : 0;
        (group.Flexible, group.Shares) = (group.Flexible + size, group.Shares + 1);
        ImGui.Dummy(isRow ? new(size, 0) : new(0, size));
    }

    public Vector2 Measure(string text, GuiStyle style)
    {
        using ImGuiFonts.Use font = m_Fonts.Take(style);
        return m_Text.Measure(text, 0);
    }

    public void Begin(GuiGroup group)
    {
        // Comes first, because in a row it moves the cursor beside the last thing, and the room is
        // measured from there.
        int number = Next();
        Vector2 room = ImGui.GetContentRegionAvail();
        if (group == GuiGroup.Box)
        {
            // A box is two groups: the inner one holds the contents, and this outer one the frame
            // too, so that the whole counts as one thing for what lies round it.
            ImGui.BeginGroup();
            ImGui.SetCursorScreenPos(ImGui.GetCursorScreenPos() + new Vector2(Gap));
            room -= new Vector2(Gap * 2);
        }
        else if (m_Groups[^1].Kind is GuiGroup.Row or GuiGroup.Column or GuiGroup.Box)
        {
            // What lies in a box ends with it.
            room.X = MathF.Min(room.X, m_Groups[^1].Start.X + m_Groups[^1].Room.X - ImGui.GetCursorScreenPos().X);
        }
        ImGui.BeginGroup();
        Open(group, number, room);
    }

    public void BeginIndent(float width)
    {
        int number = Next();
        ImGui.BeginGroup();
        ImGui.Indent(width);
        Open(GuiGroup.Indent, number, ImGui.GetContentRegionAvail());
    }

    /// <summary>
    /// Opens no Group, so what is tinted goes on being laid out and numbered in the group around
    /// it. Tints multiply: half transparent within half transparent leaves a quarter.
    /// </summary>
    public void BeginTint(Color color) => m_Tints.Add(m_Tints[^1] * color);

    public void BeginEnabled(bool isEnabled) => ImGui.BeginDisabled(!isEnabled);

    public Rect BeginScroll(ref Vector2 position)
    {
        int number = Next();
        uint id = ImGui.GetID($"scroll {number}");
        // Within a box the part stops short of the edge, so that the frame has room. A size of 0
        // would take all that is left.
        float margin = m_Groups[^1].Kind == GuiGroup.Box ? Gap : 0;
        ImGui.BeginChild(id, new(-margin, -margin), false, ImGuiWindowFlags.HorizontalScrollbar | ImGuiWindowFlags.NoSavedSettings);
        // A position unlike the one last told was set by the caller, and ImGui has to follow.
        // Otherwise the user may have scrolled, and the caller is told where to.
        if (position != m_ToldScrolls.GetValueOrDefault(id))
        {
            ImGui.SetScrollX(MathF.Min(position.X, FarthestScroll));
            ImGui.SetScrollY(MathF.Min(position.Y, FarthestScroll));
        }
        else
        {
            DragContent(id);
            position = new(ImGui.GetScrollX(), ImGui.GetScrollY());
        }
        // Kept as the caller gave it, not as it was cut. After float.MaxValue, a caller who leaves
        // it alone gets the real position in the next frame.
        m_ToldScrolls[id] = position;
        Open(GuiGroup.Scroll, number, ImGui.GetContentRegionAvail());
        return new(ImGui.GetWindowPos(), ImGui.GetWindowSize());
    }

    public void BeginArea(string name, in Rect area, bool isBox)
    {
        ImGui.SetNextWindowPos(area.Min);
        ImGui.SetNextWindowSize(area.Size);
        // The name keeps the area's things apart from those of others. It stays behind the windows
        // even when it is pressed.
        ImGui.Begin(name, Plain | ImGuiWindowFlags.NoMove | ImGuiWindowFlags.NoBringToFrontOnFocus | (isBox ? 0 : ImGuiWindowFlags.NoBackground));
        Open(GuiGroup.Area, 0, ImGui.GetContentRegionAvail());
    }

    public void BeginWindow(int number, string title, ref Rect area, Color? paper)
    {
        uint id = (uint)number;
        // Only the place is compared. The size changes with the contents, and that must not look
        // as if the caller had moved the window.
        if (!m_ToldPlaces.TryGetValue(id, out Rect told) || told.Min != area.Min)
            ImGui.SetNextWindowPos(area.Min);
        // The width is fixed, and the height is at least the one handed in. As the real size is
        // written back to the area, a window that has grown keeps its height until the caller sets
        // a smaller one.
        ImGui.SetNextWindowSizeConstraints(area.Size, new(area.Width, float.MaxValue));
        ImGui.PushStyleColor(ImGuiCol.WindowBg, paper ?? m_Frame.Skin.Paper);
        ImGui.Begin($"window {number}", Plain | ImGuiWindowFlags.AlwaysAutoResize);
        ImGui.PopStyleColor();
        m_ToldPlaces[id] = area = new(ImGui.GetWindowPos(), ImGui.GetWindowSize());
        // Has to come before the title, which is a label and needs an open group.
        Open(GuiGroup.Window, 0, ImGui.GetContentRegionAvail());
        if (title != "")
            Label(title, new GuiStyle(m_Frame.Skin.Label) { IsCentered = true, Padding = 0 }, ImGui.GetContentRegionAvail().X);
    }

    public void End(GuiGroup group)
    {
        switch (group)
        {
            case GuiGroup.Tint:
                m_Tints.RemoveAt(m_Tints.Count - 1);
                return;
            case GuiGroup.Enabled:
                ImGui.EndDisabled();
                return;
        }
        // Takes off the group's number before ImGui's window or child ends, since it was put on
        // inside. Tints and enabled parts have returned by now: they have no Group to close.
        Close();
        switch (group)
        {
            case GuiGroup.Scroll:
                ImGui.EndChild();
                break;
            case GuiGroup.Area or GuiGroup.Window:
                ImGui.End();
                break;
            case GuiGroup.Indent:
                ImGui.Unindent();
                ImGui.EndGroup();
                break;
            case GuiGroup.Box:
                ImGui.EndGroup();
                // The item just ended is the inner group, so this is the place of the contents.
                // Contents of 100 by 40 get a frame of 112 by 52.
                Vector2 from = ImGui.GetItemRectMin() - new Vector2(Gap), to = ImGui.GetItemRectMax() + new Vector2(Gap);
                ImGui.SetCursorScreenPos(from);
                // Makes the frame part of the outer group's size. What is only drawn doesn't count
                // there, and the next thing would lie on the edge.
                ImGui.Dummy(to - from);
                ImGui.GetWindowDrawList().AddRect(from, to, Ink(m_Frame.Skin.Frame), 4);
                ImGui.EndGroup();
                break;
            default:
                ImGui.EndGroup();
                break;
        }
    }

    /// <summary>
    /// The width comes to one pixel at any scale.
    /// </summary>
    public void Stroke(Vector2 from, Vector2 to, Color color) =>
        ImGui.GetWindowDrawList().AddLine(ToUnits(from), ToUnits(to), Ink(color), 1 / m_Frame.Scale);

    public void Fill(in Rect area, Color color)
    {
        Vector2 corner = ToUnits(area.Min), other = ToUnits(area.Max);
        // Turning the vertical axis round swaps the upper and lower corner, so they are sorted
        // again.
        ImGui.GetWindowDrawList().AddRectFilled(Vector2.Min(corner, other), Vector2.Max(corner, other), Ink(color));
    }

    public void Dispose()
    {
        ImGui.SetCurrentContext(m_Context);
        m_Fonts.Dispose();
        m_Picture.Dispose();
        // Goes last, so that the context is still current while fonts and picture are given back.
        ImGui.DestroyContext(m_Context);
    }

    const ImGuiWindowFlags Plain = ImGuiWindowFlags.NoTitleBar | ImGuiWindowFlags.NoResize | ImGuiWindowFlags.NoCollapse
        | ImGuiWindowFlags.NoSavedSettings | ImGuiWindowFlags.NoScrollbar | ImGuiWindowFlags.NoScrollWithMouse | ImGuiWindowFlags.NoFocusOnAppearing;

    /// <summary>Goes on to the next thing of the group. Its number tells it from the others.</summary>
    int Next()
    {
        ref Group group = ref CollectionsMarshal.AsSpan(m_Groups)[^1];
        // ImGui puts each item below the last one unless told otherwise. The first thing of a row
        // has nothing to lie beside.
        if (group.Kind == GuiGroup.Row && group.Next > 0)
            ImGui.SameLine();
        return group.Next++;
    }

    void Open(GuiGroup kind, int number, Vector2 room)
    {
        ImGui.PushID(number);
        // Called with the group's number already on the stack, so the same word gives each group a
        // different key. The cursor has to be at the first thing by now, since Close measures from
        // there.
        m_Groups.Add(new Group { Kind = kind, Id = ImGui.GetID("length"), Start = ImGui.GetCursorScreenPos(), Room = room });
    }

    void Close()
    {
        Group group = m_Groups[^1];
        m_Groups.RemoveAt(m_Groups.Count - 1);
        ImGui.PopID();
        if (group.Kind == GuiGroup.Row)
            m_Heights[group.Id] = group.Height;
        if (group.Shares == 0)
            return;
        Vector2 end = ImGui.GetCursorScreenPos();
        if (group.Kind == GuiGroup.Row)
        {
            // Goes back to the right end of the last thing to read how long the row is, and then
            // on to a new line as before.
            ImGui.SameLine(0, 0);
            end = ImGui.GetCursorScreenPos();
            ImGui.NewLine();
        }
        else
        {
            // The cursor is already one gap below the last thing, and that gap isn't part of the
            // length.
            end.Y -= Gap;
        }
        Vector2 length = end - group.Start;
        // A row that came out 400 long, with 150 of it flexible, is kept as 250. So the next frame
        // shares out the same 150, and the layout stays still.
        m_Lengths[group.Id] = ((group.Kind == GuiGroup.Row ? length.X : length.Y) - group.Flexible, group.Shares);
    }

    bool Press(string text, bool isOn, GuiStyle style, float width, Color? paper)
    {
        using ImGuiFonts.Use font = m_Fonts.Take(style);
        ImGui.PushID(Next());
        // ImGui takes no button without a size, so an empty text still gets 1 by 1. The cursor is
        // read after Next has moved it.
        Vector2 size = Vector2.Max(SizeOf(text, style, width, out float wrap), Vector2.One), at = ImGui.GetCursorScreenPos();
        // Answers when the press is let go over the button, unless it has become a drag that
        // scrolls the page.
        bool isPressed = ImGui.InvisibleButton("##press", size) && !m_IsDragging;
        ImGui.PopID();
        // Long lists are mostly out of sight. Their lines keep their place and their answer, and
        // only the drawing is left out.
        if (!ImGui.IsRectVisible(at, at + size))
            return isPressed;
        if (isOn || ImGui.IsItemActive())
            paper = m_Frame.Skin.Chosen;
        if (paper is { } color)
            ImGui.GetWindowDrawList().AddRectFilled(at, at + size, Ink(color), 4);
        Write(text, style, at, size, wrap);
        return isPressed;
    }

    Vector2 SizeOf(string text, GuiStyle style, float width, out float wrap)
    {
        width = width > 0 ? width : style.FixedWidth;
        // Zero means a single line, so the width for wrapping is at least 1 even where padding
        // uses up everything. A width of 100 with a padding of 4 wraps at 92.
        wrap = style.WordWrap ? MathF.Max((width > 0 ? width : ImGui.GetContentRegionAvail().X) - style.Padding * 2, 1) : 0;
        Vector2 size = m_Text.Measure(text, wrap) + new Vector2(style.Padding * 2);
        // A width asked for wins over the style's, and that over the text's own. The height can
        // only grow beyond the text's.
        size = new(width > 0 ? width : size.X, MathF.Max(size.Y, style.FixedHeight));
        StretchRow(size.Y);
        return size;
    }

    void StretchRow(float height)
    {
        ref Group group = ref CollectionsMarshal.AsSpan(m_Groups)[^1];
        group.Height = MathF.Max(group.Height, height);
    }

    void Write(string text, GuiStyle style, Vector2 at, Vector2 size, float wrap)
    {
        if (!ImGui.IsRectVisible(at, at + size))
            return;
        Vector2 length = m_Text.Measure(text, wrap), free = size - length;
        // A centred text that is too wide begins at the left edge, so its start can be read and
        // its end is clipped.
        Vector2 corner = at + new Vector2(style.IsCentered ? MathF.Max(free.X / 2, 0) : style.Padding, free.Y / 2);
        ImDrawListPtr list = ImGui.GetWindowDrawList();
        list.PushClipRect(at, at + size, true);
        m_Text.Write(list, text, corner, Ink(style.TextColor), wrap);
        list.PopClipRect();
    }

    /// <summary>Scrolls a part of a page when somebody drags what is in it, as on a touch screen. The bar at its edge is for the mouse.</summary>
    void DragContent(uint id)
    {
        Vector2 pointer = ImGui.GetMousePos(), corner = ImGui.GetWindowPos(), size = ImGui.GetWindowSize();
        // Counts a strip along the right and lower edge as the bar, whether one is shown or not.
        bool isOnBar = pointer.X >= corner.X + size.X - BarWidth || pointer.Y >= corner.Y + size.Y - BarWidth;
        if (ImGui.IsMouseClicked(ImGuiMouseButton.Left) && ImGui.IsWindowHovered() && !isOnBar)
            m_Dragged = id;
        if (m_Dragged != id || !ImGui.IsMouseDragging(ImGuiMouseButton.Left, DragDistance))
            return;
        // From here on Press answers no, so whatever the drag began on isn't pressed.
        m_IsDragging = true;
        Vector2 moved = ImGui.GetIO().MouseDelta;
        // The contents follow the finger: 5 units down scrolls 5 back towards the top.
        ImGui.SetScrollX(ImGui.GetScrollX() - moved.X);
        ImGui.SetScrollY(ImGui.GetScrollY() - moved.Y);
    }

    /// <summary>
    /// BeginScroll has already marked its part as dragged when the press lands on a slider or field
    /// inside it. This takes the mark away again, so that moving the slider doesn't move the page.
    /// </summary>
    void KeepFromScrolling()
    {
        if (ImGui.IsItemActive())
            m_Dragged = 0;
    }

    uint Ink(Color color)
    {
        // ImGui itself makes paler what can't be pressed.
        color *= m_Tints[^1];
        return ImGui.GetColorU32(color);
    }

    /// <summary>
    /// Turns pixels counted from below into units counted from above: on a screen 1080 high at a
    /// scale of 2, a height of 1000 comes to 40.
    /// </summary>
    Vector2 ToUnits(Vector2 pixel) => new Vector2(pixel.X, m_Frame.Screen.Y - pixel.Y) / m_Frame.Scale;

    static void ShowColors(GuiSkin skin)
    {
        // Set in each frame, so another skin shows at once. The states of a control share one
        // colour, so nothing changes when the pointer passes over it.
        RangeAccessor<Vector4> colors = ImGui.GetStyle().Colors;
        foreach (ImGuiCol paper in (ReadOnlySpan<ImGuiCol>)[ImGuiCol.WindowBg, ImGuiCol.PopupBg])
            colors[(int)paper] = skin.Paper;
        foreach (ImGuiCol key in (ReadOnlySpan<ImGuiCol>)[ImGuiCol.FrameBg, ImGuiCol.FrameBgHovered, ImGuiCol.FrameBgActive])
            colors[(int)key] = skin.Key;
        ReadOnlySpan<ImGuiCol> grips =
        [
            ImGuiCol.SliderGrab, ImGuiCol.SliderGrabActive, ImGuiCol.ScrollbarGrab, ImGuiCol.ScrollbarGrabHovered, ImGuiCol.ScrollbarGrabActive,
        ];
        foreach (ImGuiCol grip in grips)
            colors[(int)grip] = skin.Chosen;
        colors[(int)ImGuiCol.Border] = skin.Frame;
        colors[(int)ImGuiCol.ScrollbarBg] = Color.Clear;
    }
}
