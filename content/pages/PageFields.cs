/*
 * Builds the input fields, tick boxes and drop-downs of pages out of drawings, layout elements and
 * labels, and returns the control that the caller goes on to set up. Each public method makes a
 * holder under the given parent and puts its parts and the control on it. Tick boxes, drop-downs
 * and list rows get their states, press sound and keyboard rim from PageButtons.AddLook, while
 * plain fields carry a rim of their own, which PageForms finds by its name and tints. A drop-down
 * is put together from a caption and a list that holds one row as its template.
 */
using Packer;
using Stagehand.UI;

namespace Content.Pages;

/// <summary>The fields, drop-downs and tick boxes of pages.</summary>
static class PageFields
{
    /// <summary>The drawing of the edge that takes the colour of a field's state: none, in use, wrong.</summary>
    public const string Rim = "field-rim";

    /// <summary>
    /// Also the colour to which PageForms sets its placeholders while nothing is wrong, so a change
    /// here reaches both.
    /// </summary>
    public static readonly Color Faint = Color.Parse("#8F9C9B");

    /// <param name="roomAtEnd">Kept free for a button, such as the one that shows a password.</param>
    public static InputField AddField(Workbench bench, SceneObject parent, string placeholder = "", float height = PageButtons.Height, float roomAtEnd = 0)
    {
        SceneObject holder = Author.Object("field", parent);
        MeshImage image = PageArt.Show(bench, holder, "field-rest");
        image.IsTouchable = true;
        LayoutElement room = Author.Add<LayoutElement>(holder);
        room.MinHeight = height;
        room.PreferredHeight = height;
        room.PreferredWidth = 420;
        MeshImage rim = PageArt.Add(bench, holder, Rim);
        // Clear until something tints it: a field that PageForms hasn't dressed shows no rim.
        rim.Color = Color.Clear;

        // The window cuts off text that is longer than the field. It is inset from the holder
        // further down, once the height of a line is known.
        SceneObject window = Author.Object("window", holder);
        window.Transform.Stretch();
        Author.Add<Mask>(window);
        // Height alone decides this: the default of 72 gives one line in the middle, and the 132
        // of a text area gives several, starting at the top.
        bool hasLines = height > PageButtons.Height;
        TextAlignment alignment = hasLines ? TextAlignment.UpperLeft : TextAlignment.MiddleLeft;
        Label hint = PageTexts.Add(window, "placeholder", placeholder, PageArt.TextSize, Faint).Align(alignment).Fit();
        Label text = PageTexts.Add(window, "text", "", PageArt.TextSize, PageArt.Ink).Align(alignment);
        // What has been typed stays where it is while more comes.
        text.Settings = text.Settings with { HasEvenLines = false };
        foreach (Label label in (Label[])[hint, text])
            label.Transform.Stretch();
        // Measured only after the settings of the text are final, since they decide how high a
        // line is. With a height of 132 and lines of, say, 30, three lines fit into 116, and the
        // 42 left over are split into edges of 21.
        float line = TextLayout.Of("", text.Settings).Size.Y, edge = 8;
        // Whole lines: of one that has moved out at the top, only the tails would be seen.
        if (hasLines)
            edge = (height - MathF.Floor((height - 2 * edge) / line) * line) / 2;
        (window.Transform.OffsetMin, window.Transform.OffsetMax) = (new(24, edge), new(-24 - roomAtEnd, -edge));
        InputField field = Author.Add<InputField>(holder);
        field.Label = text;
        field.Placeholder = hint;
        field.HasLines = hasLines;
        field.CaretColor = PageArt.Brick;
        // Not AddLook, which would add a second rim and a press sound. The null leaves out a
        // drawing for the pressed state.
        DrawnLook look = Author.Add<DrawnLook>(holder);
        (look.Image, look.Drawings) = (image, new(PageArt.MeshOf(bench, "field-rest"), null, PageArt.MeshOf(bench, "field-off")));
        return field;
    }

    /// <summary>Adds a box to tick, with words beside it that can be touched as well.</summary>
    public static Toggle AddTickBox(Workbench bench, SceneObject parent, string text = "", string drawing = "tick-box")
    {
        SceneObject holder = Author.Object(drawing, parent);
        Author.Add<TouchShield>(holder);
        HorizontalGroup row = Author.Add<HorizontalGroup>(holder);
        row.Spacing = 14;
        row.Alignment = TextAlignment.MiddleLeft;
        row.Padding = new(0, 0, 6, 6);
        MeshImage box = PageArt.Add(bench, holder, $"{drawing}-rest");
        // Holds the box at 48 by 48, whatever the length of the words beside it.
        LayoutElement size = Author.Add<LayoutElement>(box.SceneObject);
        size.MinWidth = 48;
        size.MinHeight = 48;
        size.PreferredWidth = 48;
        size.PreferredHeight = 48;
        PageTexts.AddText(holder, text);
        Toggle toggle = Author.Add<Toggle>(holder);
        // The look sits on the holder but changes only the box, so the keyboard rim goes around
        // box and words together.
        DrawnLook look = PageButtons.AddLook(bench, holder, box, PageArt.States(bench, drawing));
        look.DrawingsWhenOn = PageArt.States(bench, $"{drawing}-on");
        return toggle;
    }

    public static DropDown AddDropDown(Workbench bench, SceneObject parent)
    {
        SceneObject holder = Author.Object("drop-down", parent);
        MeshImage image = PageArt.Show(bench, holder, "drop-down-rest");
        image.IsTouchable = true;
        LayoutElement room = Author.Add<LayoutElement>(holder);
        room.MinHeight = PageButtons.Height;
        room.PreferredHeight = PageButtons.Height;
        room.PreferredWidth = 420;
        DropDown choice = Author.Add<DropDown>(holder);
        choice.Caption = AddCaption(holder, 24, 76);
        (choice.ListTemplate, choice.ItemTemplate) = AddList(bench, holder);
        PageButtons.AddLook(bench, holder, image, PageArt.States(bench, "drop-down"));
        return choice;
    }

    /// <summary>
    /// Stretches over the parent, less the given room at the left and right. As its place is fixed,
    /// long words shrink, down to size 16, instead of spilling over.
    /// </summary>
    static Label AddCaption(SceneObject parent, float left, float right)
    {
        Label label = PageTexts.AddText(parent).Fit();
        label.Transform.Stretch();
        (label.Transform.OffsetMin, label.Transform.OffsetMax) = (new(left, 4), new(-right, -4));
        return label;
    }

    /// <summary>
    /// Returns the list switched off, together with the toggle of its only row; AddDropDown hands
    /// both to the control as templates.
    /// </summary>
    static (SceneObject List, Toggle Item) AddList(Workbench bench, SceneObject parent)
    {
        SceneObject list = Author.Object("list", parent);
        PageArt.Show(bench, list, "list").IsTouchable = true;
        SceneObject window = Author.Object("window", list);
        window.Transform.Stretch(12);
        Author.Add<Mask>(window);
        SceneObject content = Author.Object("content", window);
        // Pinned to the top edge of the window with its pivot there, so that the content grows
        // downwards as rows raise its height, and the first row stays at the top.
        content.Transform.AnchorMin = new(0, 1);
        content.Transform.AnchorMax = new(1, 1);
        content.Transform.Pivot = new(0.5f, 1);
        (content.Transform.SizeDelta, content.Transform.AnchoredPosition) = (default, default);
        VerticalGroup rows = Author.Add<VerticalGroup>(content);
        (rows.Spacing, rows.FillsWidth) = (6, true);
        Author.Add<ContentFitter>(content).Height = FitMode.Preferred;
        ScrollView view = Author.Add<ScrollView>(list);
        (view.Content, view.Window) = (content.Transform, window.Transform);

        SceneObject item = Author.Object("row", content);
        MeshImage image = PageArt.Show(bench, item, "row-rest");
        image.IsTouchable = true;
        Author.Add<LayoutElement>(item).PreferredHeight = 60;
        AddCaption(item, 56, 16);
        Toggle toggle = Author.Add<Toggle>(item);
        // A row looks the same while pressed whether it is chosen or not, so both sets of drawings
        // share that mesh.
        Mesh pressed = PageArt.MeshOf(bench, "row-pressed"), chosen = PageArt.MeshOf(bench, "row-chosen");
        DrawnLook look = PageButtons.AddLook(bench, item, image, new(PageArt.MeshOf(bench, "row-rest"), pressed));
        look.DrawingsWhenOn = new(chosen, pressed);
        // Inside the row: the list cuts off whatever lies beside it.
        look.Focus!.Transform.Stretch(9);
        list.IsActive = false;
        return (list, toggle);
    }
}
