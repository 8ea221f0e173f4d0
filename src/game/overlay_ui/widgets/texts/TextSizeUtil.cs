using Stagehand.UI;

namespace DezoStore;

/// <summary>The room that a text takes when it is set as a label sets it.</summary>
public static class TextSizeUtil
{
    static readonly PerSession<TextLayout> s_Layout = new(static () => new TextLayout());

    /// <summary>The width of the text's last line, with the spaces at its end.</summary>
    public static float GetTextWidth(string rawText, Label label, Vector2 textMaxBounds)
    {
        TextLayout layout = LayOut(rawText, label, textMaxBounds);
        float width = 0;
        foreach (TextCharacter character in layout.Characters[layout.Lines[^1].Start..^1])
            width += character.Advance;
        return width;
    }

    public static float GetTextWidth(Label label, Vector2 textMaxBounds) => GetTextWidth(label.Text, label, textMaxBounds);
    public static float GetTextWidth(Label label) => GetTextWidth(label, label.Transform.Rect.Size);
    public static float GetTextWidth(Label label, float maxWidth) => GetTextWidth(label, new Vector2(maxWidth, label.Transform.Rect.Height));

    /// <summary>The height of all lines of the text.</summary>
    public static float GetTextHeight(string rawText, Label label, Vector2 textMaxBounds)
    {
        float height = 0;
        foreach (TextLine line in LayOut(rawText, label, textMaxBounds).Lines)
            height += line.Height;
        return height;
    }

    static TextLayout LayOut(string text, Label label, Vector2 bounds)
    {
        TextLayout layout = s_Layout.Value;
        layout.Arrange(text, label.Settings, bounds);
        return layout;
    }
}
