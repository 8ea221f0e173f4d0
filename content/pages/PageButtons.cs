using Content.App;
using DezoApp;
using Packer;
using Stagehand.UI;

namespace Content.Pages;

/// <summary>The buttons of pages. Each page has one main button; whatever else it offers is quiet, or a link.</summary>
static class PageButtons
{
    public const float Height = 72;

    public static Button AddMain(Workbench bench, SceneObject parent, string text = "") => Add(bench, parent, "button-main", text, PageArt.Paper);

    public static Button AddQuiet(Workbench bench, SceneObject parent, string text = "") => Add(bench, parent, "button-quiet", text, PageArt.Ink);

    /// <summary>Adds a link: a word with a line below it.</summary>
    public static Button AddLink(Workbench bench, SceneObject parent, string text = "")
    {
        SceneObject holder = Author.Object("link", parent);
        HorizontalGroup row = Author.Add<HorizontalGroup>(holder);
        (row.Alignment, row.Padding) = (TextAlignment.MiddleCenter, new(0, 0, 8, 12));
        Author.Add<TouchShield>(holder);
        Label label = PageTexts.Add(holder, "text", text, PageArt.SmallSize, PageArt.Sea, FontStyle.Bold).Align(TextAlignment.MiddleCenter);
        MeshImage line = PageArt.Add(bench, label.SceneObject, "link-line-rest");
        (line.Transform.AnchorMin, line.Transform.AnchorMax) = (default, new(1, 0));
        (line.Transform.OffsetMin, line.Transform.OffsetMax) = (new(0, -8), default);
        return MakeButton(bench, holder, line, PageArt.States(bench, "link-line"), null, sink: 0);
    }

    /// <summary>Adds a round button with a sign: "back" or "close".</summary>
    public static Button AddRound(Workbench bench, SceneObject parent, string sign)
    {
        SceneObject holder = Author.Object(sign, parent);
        holder.Transform.Size = new(76, 76);
        Author.Add<TouchShield>(holder);
        MeshImage image = PageArt.Add(bench, holder, $"{sign}-rest", new(60, 64));
        Button button = MakeButton(bench, holder, image, PageArt.States(bench, sign), null, sink: 0);
        // The holder is larger than what is drawn, for fingers.
        holder.Find<DrawnLook>()!.Focus!.Transform.Stretch(8);
        return button;
    }

    static Button Add(Workbench bench, SceneObject parent, string drawing, string text, Color color)
    {
        SceneObject holder = Author.Object(drawing, parent);
        MeshImage image = PageArt.Show(bench, holder, $"{drawing}-rest");
        image.IsTouchable = true;
        // As wide as its words, and never lower than others.
        LayoutElement room = Author.Add<LayoutElement>(holder);
        room.MinHeight = Height;
        room.PreferredHeight = Height;
        room.MinWidth = 160;
        room.LayoutPriority = 0;
        HorizontalGroup group = Author.Add<HorizontalGroup>(holder);
        group.Padding = new(28, 28, 4, 6);
        group.Alignment = TextAlignment.MiddleCenter;
        group.FillsWidth = true;
        group.FillsHeight = true;
        SceneObject content = Author.Object("content", holder);
        HorizontalGroup inner = Author.Add<HorizontalGroup>(content);
        (inner.FillsWidth, inner.FillsHeight) = (true, true);
        PageTexts.Add(content, "text", text, PageArt.TextSize, color, FontStyle.Bold).Align(TextAlignment.MiddleCenter).Fit();
        return MakeButton(bench, holder, image, PageArt.States(bench, drawing), content.Transform, sink: 4);
    }

    static Button MakeButton(Workbench bench, SceneObject holder, MeshImage image, StateDrawings drawings, Transform? content, float sink)
    {
        Button button = Author.Add<Button>(holder);
        AddLook(bench, holder, image, drawings, content).Sink = sink;
        return button;
    }

    /// <summary>Lets any control show its states, be heard when it is pressed, and have a rim while the keyboard acts on it.</summary>
    public static DrawnLook AddLook(Workbench bench, SceneObject control, MeshImage? image, StateDrawings drawings, Transform? content = null)
    {
        MeshImage rim = PageArt.Add(bench, control, "focus-rim");
        Author.Add<LayoutElement>(rim.SceneObject).IsIgnored = true;
        rim.Transform.OffsetMin = new(0, -6);
        rim.SceneObject.IsActive = false;
        DrawnLook look = Author.Add<DrawnLook>(control);
        look.Image = image;
        look.Drawings = drawings;
        look.Content = content;
        look.Focus = rim.SceneObject;
        Author.Add<TouchAnswer>(control).Voices = StageSet.Takes("button");
        return look;
    }
}
