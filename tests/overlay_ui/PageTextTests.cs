using DezoLocalization;
using DezoStore;
using SandaloneStore;
using Stagehand.UI;

namespace Tests.Overlay;

public sealed class PageTextTests : TestSession
{
    readonly SceneObject m_Canvas;

    public PageTextTests() => m_Canvas = new SceneObject("canvas").Add<Canvas>().SceneObject;

    Label AddLabel(string text, float width, float size = 40)
    {
        Label label = new SceneObject("label", m_Canvas).Add<Label>();
        (label.Text, label.Settings) = (text, new() { Size = size, Wraps = false });
        label.Transform.Size = new(width, 60);
        return label;
    }

    [Theory]
    [InlineData("en", "Please <b>try again</b>!", "Please <b><color=#FF0000FF>try again</color></b>!")]
    [InlineData("ja", "Please <b>try again</b>!", "Please <color=#FF0000FF>try again</color>!")]
    [InlineData("zh-Hans", "<B>one</B> <b>two</b>", "<color=#FF0000FF>one</color> <color=#FF0000FF>two</color>")]
    [InlineData("de", "<b>over the\nend</b>", "<b>over the\nend</b>")]
    [InlineData("de", "", "")]
    public void Stressed_words_are_coloured_and_bold_where_that_can_be_read(string language, string text, string expected)
    {
        Locale.Current = new(language);
        Assert.Equal(expected, TextUtil.ReplaceBoldInString(text, new(1, 0, 0), true));
        Assert.DoesNotContain("<b>", TextUtil.RemoveBoldInString(text, false)!.ToLowerInvariant());
        Assert.Equal(language is "en" or "de", TextUtil.RemoveBoldInString("<b>x</b>", true) == "<b>x</b>");
    }

    [Fact]
    public void Labels_share_the_size_that_fits_all_of_them()
    {
        TextSizeFitter fitter = m_Canvas.Add<TextSizeFitter>();
        Label small = AddLabel("Yes", 200), large = AddLabel("A rather long answer", 200);
        foreach (Label label in (Label[])[small, large])
            label.Settings = label.Settings with { HasBestFit = true, MinSize = 8, MaxSize = 40 };
        fitter.Add([small, large, null]);
        Tick(3);
        float size = large.FontSize;
        Assert.InRange(size, 9, 30);
        Assert.Equal(size, small.FontSize);
        large.Text = "No";
        Tick(3);
        Assert.Equal((40, 40), (small.FontSize, large.FontSize));
        fitter.Clear();
        large.Text = "A rather long answer again";
        Tick(3);
        Assert.Equal(40, small.FontSize);
    }

    [Fact]
    public void A_new_text_becomes_smaller_until_it_fits_on_its_line()
    {
        Label label = AddLabel("This is far too long for a label of this size", 160, 60);
        label.SceneObject.Add<SingleLineBestFit>().m_MinSize = 12;
        Tick(5);
        Assert.Equal(60, label.FontSize);
        label.Text = "It is quite long";
        Tick();
        // Not more than so many steps in one frame.
        Assert.Equal(39, label.FontSize);
        Tick(3);
        Assert.InRange(label.FontSize, 13, 38);
        Assert.False(label.IsOverflowingHorizontal());
        label.Text = "This is far too long for a label of this size";
        Tick(5);
        Assert.Equal((12, true), (label.FontSize, label.Settings.Wraps));

        // A page that was closed in between goes on with it.
        label.SceneObject.IsActive = false;
        label.SceneObject.IsActive = true;
        label.Text = "It is quite long";
        Tick(3);
        Assert.InRange(label.FontSize, 13, 38);
    }

    [Fact]
    public void A_line_lies_under_the_words_and_not_beside_them()
    {
        Label label = AddLabel("Terms", 300);
        label.Alignment = TextAlignment.MiddleRight;
        TextUnderline underline = label.SceneObject.Add<TextUnderline>();
        underline.m_LineHeight = 4;
        Tick(2);
        Transform line = label.Transform.Children[0];
        float width = TextSizeUtil.GetTextWidth(label);
        Assert.Equal((150 - width / 2, -30, width, 4), (line.LocalPosition.X, line.LocalPosition.Y, line.Size.X, line.Size.Y));
        label.Text = "";
        Tick();
        Assert.Equal(Vector2.Zero, line.Size);
    }

    [Fact]
    public void Neighbours_have_the_size_that_the_longest_of_them_needs()
    {
        SceneObject page = new("page", m_Canvas) { IsActive = false };
        View view = page.Add<View>();
        ViewEqualTextResizerComponent resizer = page.Add<ViewEqualTextResizerComponent>();
        LocalizedTextComponent[] texts = [.. ((string[])["Yes", "A rather long answer", "Or"]).Select(Add)];
        TextUnderline line = texts[0].SceneObject.Add<TextUnderline>();
        LayoutElement gap = new SceneObject("gap", page).Add<LayoutElement>();
        resizer.m_TextResizerDatas = [new(texts[0], 0, line), new(texts[1]), new(texts[2], FontSizeOffset: -4)];
        resizer.m_DefaultFontSize = 40;
        resizer.m_DefaultTextSpacing = 100;
        resizer.m_SpacingLayoutElements = [gap];
        page.IsActive = true;
        foreach (string answer in (string[])["A rather long answer", "An answer that is even longer"])
        {
            texts[1].Text = answer;
            view.Repaint();
            Tick(4);
            float size = resizer.FontSize;
            Assert.InRange(size, 8, 30);
            Assert.Equal([size, size, size - 4], texts.Select(static text => text.PlainText!.Layout.FontSize));
            Assert.Equal(size * 2.5f, gap.PreferredWidth, 0.01f);
            // Through the words, not below them.
            Assert.Equal(-30, line.Padding);
        }
        texts[1].Text = "Maybe";
        view.Repaint();
        Tick(4);
        Assert.Equal((40, 100), (resizer.FontSize, gap.PreferredWidth));

        LocalizedTextComponent Add(string text)
        {
            Label label = AddLabel(text, 200);
            label.Transform.SetParent(page.Transform, keepScenePosition: false);
            label.Settings = label.Settings with { HasBestFit = true, MinSize = 6, MaxSize = 40 };
            LocalizedTextComponent words = label.SceneObject.Add<LocalizedTextComponent>();
            words.m_ExecutionMode = LocalizedTextComponent.ExecutionMode.Manual;
            return words;
        }
    }
}
