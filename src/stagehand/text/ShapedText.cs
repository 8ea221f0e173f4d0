using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Stagehand;

/// <summary>A glyph before it has a place. Lengths are for a text of size 1, so one shaping serves all sizes.</summary>
readonly record struct ShapedGlyph(FontFace Face, ushort Id, int Character, float Scale, Vector2 Offset, float Advance, Color32? Color);

/// <summary>What a line may do at a character of the text.</summary>
[Flags]
enum CharacterRole : byte
{
    /// <summary>The character is part of a mark, or of the character before it, and never stands on its own.</summary>
    None = 0,
    Begins = 1,
    CanBeginLine = 2,
    IsSpace = 4,
    EndsLine = 8,

    /// <summary>One of the better places at which a line can begin.</summary>
    BeginsPhrase = 16,
}

/// <summary>
/// A text turned into glyphs, without lines yet. Marks are read, and every character gets a font that has it.
/// </summary>
sealed class ShapedText
{
    static readonly Buffer s_Buffer = new();
    readonly TextMarks m_Marks = new();
    readonly List<ShapedGlyph> m_Glyphs = [];
    readonly List<int> m_Characters = [];
    readonly List<int> m_Places = [];
    float[] m_Advances = [];
    float[] m_Scales = [];
    CharacterRole[] m_Roles = [];
    string? m_Text;
    (Font, FontStyle, bool, float, string) m_Look;

    public string Text => m_Text ?? "";
    public string Language => m_Look.Item5;
    public List<ShapedGlyph> Glyphs => m_Glyphs;

    // One entry for each char of the text; marks have advance 0.
    public ReadOnlySpan<float> Advances => m_Advances.AsSpan(0, Text.Length);
    public ReadOnlySpan<float> Scales => m_Scales.AsSpan(0, Text.Length);
    public ReadOnlySpan<CharacterRole> Roles => m_Roles.AsSpan(0, Text.Length);

    /// <summary>Turns the text into glyphs; false when everything was as before.</summary>
    public bool Shape(string text, in TextSettings settings)
    {
        Font font = settings.Font.OrNull() ?? Font.Default;
        (Font, FontStyle, bool, float, string) look = (font, settings.Style, settings.ReadsMarks, settings.Size, Font.Language);
        if (m_Text == text && m_Look == look)
            return false;
        (m_Text, m_Look) = (text, look);
        Clear(text.Length);
        IReadOnlyList<MarkedSpan> spans = m_Marks.Read(text, settings);
        foreach (MarkedSpan span in spans)
            ReadCharacters(span);
        FindRoles();
        foreach (MarkedSpan span in spans)
            ShapeSpan(font, span, span.Size / settings.Size);
        return true;
    }

    void Clear(int length)
    {
        m_Glyphs.Clear();
        m_Characters.Clear();
        m_Places.Clear();
        if (m_Advances.Length < length)
        {
            int size = Math.Max(length, m_Advances.Length * 2);
            m_Advances = new float[size];
            m_Scales = new float[size];
            m_Roles = new CharacterRole[size];
        }
        m_Advances.AsSpan(0, length).Clear();
        m_Scales.AsSpan(0, length).Clear();
        m_Roles.AsSpan(0, length).Clear();
    }

    void ReadCharacters(in MarkedSpan span)
    {
        for (int i = span.Start; i < span.End; i++)
        {
            m_Places.Add(i);
            m_Characters.Add(CharacterAt(i, out int length));
            i += length - 1;
        }
    }

    int CharacterAt(int at, out int length)
    {
        length = char.IsSurrogatePair(Text, at) ? 2 : 1;
        return length == 2 ? char.ConvertToUtf32(Text[at], Text[at + 1]) : char.IsSurrogate(Text[at]) ? 0xFFFD : Text[at];
    }

    void FindRoles()
    {
        ReadOnlySpan<int> characters = System.Runtime.InteropServices.CollectionsMarshal.AsSpan(m_Characters);
        bool isJapanese = m_Characters.Exists(LineBreaks.IsHiragana);
        for (int i = 0; i < characters.Length; i++)
        {
            int c = characters[i];
            CharacterRole role = LineBreaks.IsCombining(c) ? CharacterRole.None : CharacterRole.Begins;
            if (LineBreaks.IsSpace(c))
                role |= CharacterRole.IsSpace;
            if (LineBreaks.IsNewLine(c) && !(c == '\r' && i + 1 < characters.Length && characters[i + 1] == '\n'))
                role |= CharacterRole.EndsLine;
            if (i > 0 && LineBreaks.CanBegin(characters, i))
                role |= LineBreaks.BeginsPhrase(characters, i, isJapanese) ? CharacterRole.CanBeginLine | CharacterRole.BeginsPhrase : CharacterRole.CanBeginLine;
            m_Roles[m_Places[i]] = role;
        }
    }

    void ShapeSpan(Font font, in MarkedSpan span, float scale)
    {
        m_Scales.AsSpan(span.Start, span.End - span.Start).Fill(scale);
        FontFace face = font.MainFace(span.IsBold);
        int start = span.Start;
        for (int i = span.Start, length; i < span.End; i += length)
        {
            int c = CharacterAt(i, out length);
            // Spaces and accents go with what stands before them.
            FontFace wanted = LineBreaks.IsSpace(c) || c is 0xA0 or 0x202F || LineBreaks.IsCombining(c) ? face : font.FaceFor(c, span.IsBold);
            if (wanted == face && c >= ' ')
                continue;
            ShapeRun(face, start, i, span, scale);
            face = wanted;
            start = i;
            if (c >= ' ')
                continue;
            if (c == '\t')
                m_Advances[i] = scale;
            start = i + 1;
        }
        ShapeRun(face, start, span.End, span, scale);
    }

    void ShapeRun(FontFace face, int start, int end, in MarkedSpan span, float scale)
    {
        if (start >= end)
            return;
        s_Buffer.ClearContents();
        s_Buffer.AddUtf16(Text.AsSpan(), start, end - start);
        s_Buffer.GuessSegmentProperties();
        s_Buffer.Direction = Direction.LeftToRight;
        s_Buffer.Language = new Language(Font.Language);
        face.Shape(s_Buffer);
        ReadOnlySpan<GlyphInfo> infos = s_Buffer.GetGlyphInfoSpan();
        ReadOnlySpan<GlyphPosition> positions = s_Buffer.GetGlyphPositionSpan();
        for (int i = 0; i < infos.Length; i++)
        {
            int character = (int)infos[i].Cluster;
            float advance = face.ToEm(positions[i].XAdvance) * scale;
            Vector2 offset = new Vector2(face.ToEm(positions[i].XOffset), face.ToEm(positions[i].YOffset)) * scale;
            m_Advances[character] += advance;
            m_Glyphs.Add(new(face, (ushort)infos[i].Codepoint, character, scale, offset, advance, span.Color));
        }
        ShareLigatures(end, infos);
    }

    /// <summary>Letters drawn as one glyph each get their part of its width, so that a caret can stand between them.</summary>
    void ShareLigatures(int end, ReadOnlySpan<GlyphInfo> infos)
    {
        for (int i = 0; i < infos.Length; i++)
        {
            int from = (int)infos[i].Cluster, to = i + 1 < infos.Length ? (int)infos[i + 1].Cluster : end;
            int letters = 0;
            for (int at = from; at < to; at++)
                letters += m_Roles[at].HasFlag(CharacterRole.Begins) ? 1 : 0;
            if (letters < 2)
                continue;
            float part = m_Advances[from] / letters;
            for (int at = from; at < to; at++)
                m_Advances[at] = m_Roles[at].HasFlag(CharacterRole.Begins) ? part : 0;
        }
    }
}
