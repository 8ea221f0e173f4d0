using Stagehand.UI;

namespace Content.Pages;

/// <summary>Headings and texts. They take the width that they are given and as many lines as they need.</summary>
static class PageTexts
{
    public static Label AddHeading(SceneObject parent, string text = "") => Add(parent, "heading", text, PageArt.HeadingSize, PageArt.Ink, FontStyle.Bold);

    public static Label AddText(SceneObject parent, string text = "") => Add(parent, "text", text, PageArt.TextSize, PageArt.Ink);

    /// <summary>Adds a small text, for what is beside the point.</summary>
    public static Label AddSmall(SceneObject parent, string text = "") => Add(parent, "small text", text, PageArt.SmallSize, PageArt.Aside);

    public static Label Add(SceneObject parent, string name, string text, float size, Color color, FontStyle style = FontStyle.Normal)
    {
        Label label = Author.Add<Label>(Author.Object(name, parent));
        (label.Text, label.Color) = (text, color);
        label.Settings = new() { Size = size, Style = style, Alignment = TextAlignment.MiddleLeft, HasEvenLines = true };
        return label;
    }

    /// <summary>Makes a text smaller where it wouldn't fit, for what has a fixed place.</summary>
    public static Label Fit(this Label label, int smallest = 16)
    {
        label.Settings = label.Settings with { HasBestFit = true, MinSize = smallest, MaxSize = (int)label.Settings.Size };
        return label;
    }

    public static Label Align(this Label label, TextAlignment alignment)
    {
        label.Settings = label.Settings with { Alignment = alignment };
        return label;
    }
}
