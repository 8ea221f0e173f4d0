using System.Globalization;
using System.Text.RegularExpressions;

namespace DezoDebug;

/// <summary>A line of which parts have colours and sizes of their own: <c>Is it on? &lt;color=#00FF00FF&gt;True&lt;/color&gt;</c>.</summary>
public static partial class MarkedLabel
{
    public static void Draw(string text)
    {
        Stack<GuiStyle> styles = new([Gui.Skin.Label]);
        using (Gui.Row())
        {
            foreach (string part in Marks().Split(text))
            {
                if (part.StartsWith("</", StringComparison.Ordinal))
                    styles.Pop();
                else if (part.StartsWith("<color=", StringComparison.Ordinal))
                    styles.Push(new(styles.Peek()) { TextColor = Color.Parse(part[7..^1]) });
                else if (part.StartsWith("<size=", StringComparison.Ordinal))
                    styles.Push(new(styles.Peek()) { FontSize = float.Parse(part.AsSpan(6..^1), CultureInfo.InvariantCulture) });
                else if (part.Trim() is { Length: > 0 } words)
                    Gui.Label(words, style: styles.Peek());
            }
        }
    }

    /// <summary>Finds the marks for colours and sizes, and nothing else, so that any other text stays as it is.</summary>
    [GeneratedRegex("(<color=#(?:[0-9A-Fa-f]{6}|[0-9A-Fa-f]{8})>|<size=[0-9]{1,2}>|</color>|</size>)")]
    private static partial Regex Marks();
}
