using System.Runtime.InteropServices;

namespace Stagehand;

/// <summary>A line, from its first character to the first of the next. Its top is measured down from the top of the box.</summary>
public readonly record struct TextLine(int Start, float X, float Top, float Width, float Height, float BaseLine);

/// <summary>Where a character stands, and how far the line goes on with it. Marks such as &lt;b&gt; take no room.</summary>
public readonly record struct TextCharacter(float X, float Advance, int Line);

/// <summary>A glyph in its place: the point on the base line at which it begins, from the upper left corner of the box, y up.</summary>
readonly record struct PlacedGlyph(FontFace Face, ushort Id, Vector2 Position, float Size, Color32? Color);

/// <summary>
/// Lays text out in a box: lines, the place of every character, and the size that it took. It can be used on its own, to
/// measure, and again and again: what was laid out already comes back at once, and the lists are reused.
/// </summary>
public sealed class TextLayout
{
    readonly ShapedText m_Shaped = new();
    readonly List<TextLine> m_Lines = [];
    readonly List<PlacedGlyph> m_Glyphs = [];
    TextCharacter[] m_Characters = new TextCharacter[1];
    TextSettings m_Settings;
    Vector2 m_Box = new(-1, -1);
    bool m_BreaksWords;
    CharacterRole m_LineBegin = CharacterRole.CanBeginLine;
    int m_End;

    public ReadOnlySpan<TextLine> Lines => CollectionsMarshal.AsSpan(m_Lines);

    /// <summary>The places of the characters: one for each char of the text, and one more for its end.</summary>
    public ReadOnlySpan<TextCharacter> Characters => m_Characters.AsSpan(0, m_Shaped.Text.Length + 1);

    /// <summary>The font size, which best fit may have chosen.</summary>
    public float FontSize { get; private set; }

    /// <summary>The room that the lines take.</summary>
    public Vector2 Size { get; private set; }

    internal ReadOnlySpan<PlacedGlyph> Glyphs => CollectionsMarshal.AsSpan(m_Glyphs);

    /// <summary>Whether the language has changed since the text was laid out, and with it the shape of some characters.</summary>
    internal bool IsInOtherLanguage => m_Shaped.Language != Font.Language;

    /// <summary>Lays out a text on its own, in a box without end unless one is given.</summary>
    public static TextLayout Of(string text, in TextSettings settings, Vector2? box = null)
    {
        TextLayout layout = new();
        layout.Arrange(text, settings, box ?? new Vector2(float.PositiveInfinity));
        return layout;
    }

    public void Arrange(string text, in TextSettings settings, Vector2 box)
    {
        if (!m_Shaped.Shape(text, settings) && m_Settings == settings && m_Box == box)
            return;
        (m_Settings, m_Box) = (settings, box);
        FontSize = settings.HasBestFit ? FindBestSize() : settings.Size;
        BreakLines(FontSize, settings.HasEvenLines);
        PlaceLines();
        PlaceGlyphs();
    }

    /// <summary>The character that begins nearest to a point, measured from the upper left corner of the box, y up.</summary>
    public int IndexAt(Vector2 point)
    {
        int line = 0;
        while (line + 1 < m_Lines.Count && -point.Y >= m_Lines[line + 1].Top)
            line++;
        bool isLast = line + 1 == m_Lines.Count;
        int end = isLast ? m_Shaped.Text.Length : m_Lines[line + 1].Start - 1;
        int at = m_Lines[line].Start;
        while (at < end && point.X > m_Characters[at].X + m_Characters[at].Advance / 2)
            at++;
        return at;
    }

    /// <summary>What the lines cover of the box in which they were laid out.</summary>
    internal Rect Area(in Rect box)
    {
        float left = float.PositiveInfinity, right = float.NegativeInfinity;
        foreach (TextLine line in m_Lines)
            (left, right) = (Math.Min(left, line.X), Math.Max(right, line.X + line.Width));
        float top = box.Max.Y - m_Lines[0].Top;
        return new(box.X + left, top - Size.Y, right - left, Size.Y);
    }

    float FindBestSize()
    {
        int low = Math.Max(1, m_Settings.MinSize), high = Math.Max(low, m_Settings.MaxSize);
        while (low < high)
        {
            int middle = (low + high + 1) / 2;
            BreakLines(middle);
            if (Fits())
                low = middle;
            else
                high = middle - 1;
        }
        return low;
    }

    bool Fits() => !m_BreaksWords && Size.X <= m_Box.X + 0.01f && Size.Y <= m_Box.Y + 0.01f;

    /// <param name="areEven">Whether the lines of each paragraph are made about equally long.</param>
    void BreakLines(float size, bool areEven = false)
    {
        m_Lines.Clear();
        m_BreaksWords = false;
        Size = default;
        float room = m_Settings.Wraps ? m_Box.X : float.PositiveInfinity;
        for (int start = 0, next; start >= 0; start = next)
        {
            (int first, Vector2 above) = (m_Lines.Count, Size);
            next = BreakParagraph(start, size, room);
            if (areEven && m_Lines.Count > first + 1)
                EvenLines(start, first, above, room);
        }
        m_End = m_Shaped.Text.Length;
    }

    /// <summary>
    /// Makes the lines of a paragraph about equally long, as in the narrowest box that needs no more of them. Phrases are kept whole if that
    /// doesn't need more either.
    /// </summary>
    /// <param name="first">The number of the paragraph's first line.</param>
    /// <param name="above">The room that the lines above it take.</param>
    void EvenLines(int start, int first, Vector2 above, float room)
    {
        int count = m_Lines.Count;
        m_LineBegin = CharacterRole.BeginsPhrase;
        if (!Holds(room))
        {
            m_LineBegin = CharacterRole.CanBeginLine;
            Holds(room);
        }
        float wide = 0;
        foreach (ref readonly TextLine line in Lines[first..])
            wide = Math.Max(wide, line.Width);
        float narrow = wide / 2;
        while (wide - narrow > 2)
        {
            float middle = (wide + narrow) / 2;
            if (Holds(middle))
                wide = middle;
            else
                narrow = middle;
        }
        Holds(wide);
        m_LineBegin = CharacterRole.CanBeginLine;

        bool Holds(float width)
        {
            m_Lines.RemoveRange(first, m_Lines.Count - first);
            (Size, m_BreaksWords) = (above, false);
            BreakParagraph(start, FontSize, width);
            return m_Lines.Count <= count && !m_BreaksWords;
        }
    }

    /// <summary>Adds the lines of the paragraph that begins there, and returns where the next one does; -1 after the last.</summary>
    int BreakParagraph(int start, float size, float room)
    {
        ReadOnlySpan<CharacterRole> roles = m_Shaped.Roles;
        ReadOnlySpan<float> advances = m_Shaped.Advances;
        float limit = room + 0.01f;
        int canBegin = -1;
        float width = 0;
        for (int i = start; i < roles.Length; i++)
        {
            if (roles[i].HasFlag(m_LineBegin))
                canBegin = i;
            width += advances[i] * size;
            bool isTooWide = width > limit && !roles[i].HasFlag(CharacterRole.IsSpace) && advances[i] > 0;
            if (isTooWide && (canBegin > start || i > start && HasVisible(start, i)))
            {
                // A word that is wider than the box goes on in the next line, wherever that may be.
                m_BreaksWords |= canBegin <= start;
                int next = canBegin > start ? canBegin : BeginOf(i);
                AddLine(start, next, size);
                start = next;
                i = next - 1;
                width = 0;
                canBegin = -1;
            }
            else if (roles[i].HasFlag(CharacterRole.EndsLine))
            {
                AddLine(start, i + 1, size);
                return i + 1;
            }
        }
        AddLine(start, roles.Length, size);
        return -1;

        int BeginOf(int at)
        {
            while (at > start && !m_Shaped.Roles[at].HasFlag(CharacterRole.Begins))
                at--;
            return at > start ? at : at + 1;
        }
    }

    bool HasVisible(int start, int end)
    {
        foreach (float advance in m_Shaped.Advances[start..end])
        {
            if (advance > 0)
                return true;
        }
        return false;
    }

    void AddLine(int start, int end, float size)
    {
        float width = 0, inked = 0, scale = 0;
        for (int i = start; i < end; i++)
        {
            width += m_Shaped.Advances[i] * size;
            scale = Math.Max(scale, m_Shaped.Scales[i]);
            // Spaces at the end hang over the edge, also when marks that nobody sees come after them.
            if (m_Shaped.Advances[i] > 0 && !m_Shaped.Roles[i].HasFlag(CharacterRole.IsSpace))
                inked = width;
        }
        FontFace face = (m_Settings.Font.OrNull() ?? Font.Default).MainFace(false);
        float unit = size * (scale > 0 ? scale : 1), height = (face.Ascent + face.Descent) * unit;
        float top = m_Lines.Count == 0 ? 0 : m_Lines[^1].Top + m_Lines[^1].Height * m_Settings.LineSpacing;
        m_Lines.Add(new(start, 0, top, inked, height, top + face.Ascent * unit));
        Size = new(Math.Max(Size.X, inked), top + height);
    }

    /// <summary>Moves the lines to where the alignment wants them.</summary>
    void PlaceLines()
    {
        while (m_Settings.DropsLines && m_Lines.Count > 1 && m_Lines[^1].Top + m_Lines[^1].Height > m_Box.Y + 0.01f)
        {
            m_End = m_Lines[^1].Start;
            m_Lines.RemoveAt(m_Lines.Count - 1);
        }
        (int row, int column) = Math.DivRem((int)m_Settings.Alignment, 3);
        float height = m_Lines[^1].Top + m_Lines[^1].Height;
        Size = Size with { Y = height };
        float down = float.IsFinite(m_Box.Y) ? (m_Box.Y - height) * row * 0.5f : 0;
        foreach (ref TextLine line in CollectionsMarshal.AsSpan(m_Lines))
        {
            float x = float.IsFinite(m_Box.X) ? (m_Box.X - line.Width) * column * 0.5f : 0;
            line = line with { X = x, Top = line.Top + down, BaseLine = line.BaseLine + down };
        }
    }

    void PlaceGlyphs()
    {
        int length = m_Shaped.Text.Length;
        if (m_Characters.Length <= length)
            m_Characters = new TextCharacter[Math.Max(length + 1, m_Characters.Length * 2)];
        int shown = 0;
        for (int i = 0; i < m_Lines.Count; i++)
        {
            float x = m_Lines[i].X;
            int end = i + 1 < m_Lines.Count ? m_Lines[i + 1].Start : m_End;
            for (; shown < end; shown++)
            {
                float advance = m_Shaped.Advances[shown] * FontSize;
                m_Characters[shown] = new(x, advance, i);
                x += advance;
            }
            // Also the end of the text, and lines that were dropped.
            m_Characters.AsSpan(shown, length + 1 - shown).Fill(new(x, 0, i));
        }

        m_Glyphs.Clear();
        int character = -1;
        float pen = 0;
        foreach (ref readonly ShapedGlyph glyph in CollectionsMarshal.AsSpan(m_Shaped.Glyphs))
        {
            if (glyph.Character >= shown)
                break;
            if (glyph.Character != character)
                (character, pen) = (glyph.Character, m_Characters[glyph.Character].X);
            if (!m_Shaped.Roles[character].HasFlag(CharacterRole.IsSpace))
            {
                Vector2 at = new(pen, -m_Lines[m_Characters[character].Line].BaseLine);
                m_Glyphs.Add(new(glyph.Face, glyph.Id, at + glyph.Offset * FontSize, glyph.Scale * FontSize, glyph.Color));
            }
            pen += glyph.Advance * FontSize;
        }
    }
}
