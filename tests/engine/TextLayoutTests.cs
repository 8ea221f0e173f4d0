/*
 * Checks how TextLayout breaks text into lines, colours and places its glyphs and chooses a size.
 * Lines lays a text out and cuts the source at the start of each line, so that expected breaks can
 * be written with '|'. The widths in the cases belong to size 20, which s_Plain sets; a change
 * there would move the breaks.
 */
namespace Tests.Engine;

public sealed class TextLayoutTests : TestSession
{
    static readonly TextSettings s_Plain = new() { Size = 20 };

    /// <summary>The lines as they are seen, without the spaces at their ends.</summary>
    static string Lines(string text, float width, TextSettings? settings = null)
    {
        TextLayout layout = TextLayout.Of(text, settings ?? s_Plain, new(width, 500));
        string[] lines = new string[layout.Lines.Length];
        // A line reaches to the start of the next one, the last to the end of the text, so marks
        // stay in the result although they aren't seen.
        for (int i = 0; i < lines.Length; i++)
            lines[i] = text[layout.Lines[i].Start..(i + 1 < lines.Length ? layout.Lines[i + 1].Start : text.Length)].Trim();
        return string.Join('|', lines);
    }

    /// <summary>
    /// At size 20 a wide sign takes 20, so 65 has room for three: いぬウ would fit, but ォ may not open
    /// a line and takes ウ down with it. Donau has no place to break and is split within the word,
    /// and a carriage return with its line feed counts as one break.
    /// </summary>
    [Theory]
    [InlineData("Der Igel schläft", 100, "Der Igel|schläft")]
    [InlineData("E-Mail-Adresse", 100, "E-Mail-|Adresse")]
    [InlineData("Oh ! « Igel » !", 80, "Oh !|« Igel » !")]
    [InlineData("Er ruft »Igel«", 70, "Er ruft|»Igel«")]
    [InlineData("a\r\n\nb", 100, "a||b")]
    [InlineData("Donau", 40, "Don|au")]
    [InlineData("東京「駅」。まって", 85, "東京|「駅」。|まって")]
    [InlineData("いぬウォーター", 65, "いぬ|ウォー|ター")]
    public void Lines_end_where_a_reader_expects_it(string text, float width, string expected) => Assert.Equal(expected, Lines(text, width));

    /// <summary>
    /// Filling the first line isn't the aim here: 330 has room for 16 wide signs, yet the 20 signs
    /// of どのような問題か、簡単にお書きください。 are split into 9 and 11, after the comma.
    /// </summary>
    [Theory]
    [InlineData("Bitte geben Sie Ihre Adresse ein", 270, "Bitte geben Sie|Ihre Adresse ein")]
    [InlineData("Donau", 40, "Don|au")]
    [InlineData("kurz", 300, "kurz")]
    [InlineData("Danke. Unser Support-Team hilft", 250, "Danke. Unser|Support-Team hilft")]
    [InlineData("インターネットにつながっていません。", 330, "インターネットに|つながっていません。")]
    [InlineData("パスワードが違うようです。もう一度お試しください。", 330, "パスワードが違うようです。|もう一度お試しください。")]
    [InlineData("どのような問題か、簡単にお書きください。", 330, "どのような問題か、|簡単にお書きください。")]
    [InlineData("ウォーターメロン", 100, "ウォーター|メロン")]
    public void Lines_can_be_about_equally_long(string text, float width, string expected) => Assert.Equal(expected, Lines(text, width, s_Plain with { HasEvenLines = true }));

    [Fact]
    public void A_space_at_the_end_of_a_line_takes_no_room_before_a_mark_either()
    {
        float plain = TextLayout.Of("Igel und Eule", s_Plain, new(100, 500)).Size.X;
        Assert.Equal(plain, TextLayout.Of("Igel und <color=#FF0000>Eule</color>", s_Plain, new(100, 500)).Size.X);
    }

    [Fact]
    public void Marks_colour_across_lines_and_take_no_room()
    {
        const string marked = "Ein <color=#FF0000>roter <b>Igel</b> schläft</color> <fest>";
        TextLayout layout = TextLayout.Of(marked, s_Plain, new(100, 500));
        Assert.Equal("Ein <color=#FF0000>roter <b>|Igel</b>|schläft</color>|<fest>", Lines(marked, 100));
        Assert.Equal(0, layout.Characters[marked.IndexOf("color")].Advance);

        string red = "", black = "";
        foreach (PlacedGlyph glyph in layout.Glyphs)
        {
            // Glyphs further down have a smaller Y, so the walk goes on while the glyph is deeper
            // than the next line's Top.
            int line = 0;
            while (line + 1 < layout.Lines.Length && -glyph.Position.Y > layout.Lines[line + 1].Top)
                line++;
            if (glyph.Color is null)
                black += line;
            else
                red += line;
        }
        Assert.Equal(("000", "3333"), (black[..3], black[^4..]));
        // Five glyphs of roter, four of Igel and seven of schläft; spaces and marks add none.
        Assert.Equal("0000011112222222", red);
    }

    [Fact]
    public void Best_fit_takes_the_largest_size_that_breaks_no_word()
    {
        TextSettings fit = s_Plain with { HasBestFit = true, MinSize = 10, MaxSize = 60 };
        foreach (string text in new[] { "Donaudampfschiff", "Der kleine Igel geht nach Hause", "お手紙をください" })
        {
            Vector2 box = new(200, 90);
            TextLayout layout = TextLayout.Of(text, fit, box);
            Assert.InRange(layout.FontSize, 11, 59);
            Assert.True(layout.Size.X <= box.X + 0.1f && layout.Size.Y <= box.Y + 0.1f);
            TextLayout larger = TextLayout.Of(text, s_Plain with { Size = layout.FontSize + 1 }, box);
            // For a single long word the next size would split the word rather than grow too tall,
            // so the width without wrapping is the second proof.
            Assert.True(larger.Size.Y > box.Y || TextLayout.Of(text, s_Plain with { Size = layout.FontSize + 1, Wraps = false }).Size.X > box.X);
        }
        // The limits win over the box: 60 though there is room for more, 10 though the word
        // doesn't fit.
        Assert.Equal(60, TextLayout.Of("Igel", fit, new(500, 500)).FontSize);
        Assert.Equal(10, TextLayout.Of("Donaudampfschiff", fit, new(20, 20)).FontSize);
    }

    [Fact]
    public void Every_character_is_seen_even_if_no_font_has_it()
    {
        TextLayout layout = TextLayout.Of("a\uE123東Ж", s_Plain);
        Assert.Equal(4, layout.Glyphs.Length);
        foreach (PlacedGlyph glyph in layout.Glyphs)
            Assert.False(glyph.Face.Outline(glyph.Id, 20)!.IsEmpty);
        // Glyph 0 is the font's sign for a missing character, and it too has an outline to show.
        Assert.Equal(0, layout.Glyphs[1].Id);
        Assert.Equal(20, layout.Characters[2].Advance);
    }
}
