using System.Globalization;

namespace Stagehand;

/// <summary>A stretch of text with one look. The colour is null where the text's own applies.</summary>
readonly record struct MarkedSpan(int Start, int End, bool IsBold, float Size, Color32? Color);

/// <summary>
/// Reads &lt;b&gt;, &lt;color=#RRGGBB&gt;, &lt;color=#RRGGBBAA&gt; and &lt;size=40&gt;, nested as one likes, each ended by its &lt;/b&gt; and so on.
/// Whatever else stands in pointed brackets is text.
/// </summary>
sealed class TextMarks
{
    readonly List<MarkedSpan> m_Spans = [];
    readonly Stack<Color32> m_Colors = [];
    readonly Stack<float> m_Sizes = [];
    int m_BoldDepth;

    /// <summary>The stretches of the text that are seen, each with one look; the marks themselves are left out.</summary>
    public IReadOnlyList<MarkedSpan> Read(string text, in TextSettings settings)
    {
        m_Spans.Clear();
        m_Colors.Clear();
        m_Sizes.Clear();
        m_BoldDepth = settings.Style == FontStyle.Bold ? 1 : 0;
        int start = 0, at = 0;
        while (settings.ReadsMarks && (at = text.IndexOf('<', at)) >= 0)
        {
            MarkedSpan before = SpanOf(start, at, settings.Size);
            int end = text.IndexOf('>', at);
            if (end < 0)
                break;
            if (!Apply(text.AsSpan(at + 1, end - at - 1)))
            {
                at++;
                continue;
            }
            Add(before);
            start = at = end + 1;
        }
        Add(SpanOf(start, text.Length, settings.Size));
        return m_Spans;
    }

    void Add(in MarkedSpan span)
    {
        if (span.End > span.Start)
            m_Spans.Add(span);
    }

    MarkedSpan SpanOf(int start, int end, float size) =>
        new(start, end, m_BoldDepth > 0, m_Sizes.TryPeek(out float own) ? own : size, m_Colors.TryPeek(out Color32 color) ? color : null);

    bool Apply(ReadOnlySpan<char> mark)
    {
        if (Is(mark, "b"))
            m_BoldDepth++;
        else if (Is(mark, "/b"))
            m_BoldDepth = Math.Max(m_BoldDepth - 1, 0);
        else if (Is(mark, "/color"))
            m_Colors.TryPop(out _);
        else if (Is(mark, "/size"))
            m_Sizes.TryPop(out _);
        else if (Begins(mark, "color=") && Color.TryParse(mark[6..], out Color color))
            m_Colors.Push((Color32)color);
        else if (Begins(mark, "size=") && float.TryParse(mark[5..], NumberStyles.Float, CultureInfo.InvariantCulture, out float size) && size is > 0 and < 1000)
            m_Sizes.Push(size);
        else
            return false;
        return true;

        static bool Is(ReadOnlySpan<char> mark, string name) => mark.Equals(name, StringComparison.OrdinalIgnoreCase);
        static bool Begins(ReadOnlySpan<char> mark, string name) => mark.StartsWith(name, StringComparison.OrdinalIgnoreCase);
    }
}
