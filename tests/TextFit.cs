using Stagehand.UI;

namespace Tests;

/// <summary>Finds what nobody could read on a page: texts that are cut off, leave the screen or lie over each other.</summary>
static class TextFit
{
    const string Sentence = "Set sail with a little star, and see what the waves and the gulls are up to. ", Japanese = "小さな星といっしょに海に出て、波やかもめが何をしているか見てみよう。";

    /// <summary>How far a text stays at least from the sides of what it stands on, in units of the canvas.</summary>
    const float EdgeMargin = 14;

    /// <summary>Texts from a server or from parents, which can be anything.</summary>
    public static string[] FromElsewhere { get; } =
    [
        "anna@example.org",
        $"{new string('m', 64)}@{new string('w', 185)}.org",
        string.Concat(Enumerable.Repeat(Sentence, 20)),
        string.Concat(Enumerable.Repeat(Japanese, 20)),
        "Donaudampfschifffahrtskapitänsmützenabzeichen und Rindfleischetikettierungsüberwachungsaufgaben",
        string.Join('\n', Enumerable.Range(1, 100)),
        "{0} <b>",
    ];

    /// <param name="canBreakWords">Some are longer than any line.</param>
    public static void Check(SceneObject page, List<string> wrong, bool canBreakWords = false)
    {
        List<(Label Label, Rect Area)> shown = [];
        foreach (Label label in page.FindAllBelow<Label>())
        {
            // What is written into a field may be longer than the field.
            if (!label.IsOn || label.Text.Length == 0 || label.FindAbove<Mask>() is not null)
                continue;
            Rect rect = label.Transform.Rect;
            if (label.Layout.Size.X > rect.Width + 1 || label.Layout.Size.Y > rect.Height + 1)
                wrong.Add($"{page.Name}: '{label.Text}' needs {label.Layout.Size}, and '{label.SceneObject.Parent!.Name}/{label.Name}' has {rect.Size}");
            if (!canBreakWords && BreaksWord(label))
                wrong.Add($"{page.Name}: a word of '{label.Text}' has no room on one line");
            Transform canvas = label.FindAbove<Canvas>()!.Transform;
            Rect area = OnCanvas(canvas, label.Transform, label.Layout.Area(rect));
            if (area.X < 0 || area.Y < 0 || area.Max.X > canvas.Size.X || area.Max.Y > canvas.Size.Y)
                wrong.Add($"{page.Name}: '{label.Text}' leaves the screen");
            if (!canBreakWords && LeavesWordAlone(label))
                wrong.Add($"{page.Name}: the last word of '{label.Text}' stands alone on its line");
            if (!canBreakWords && PaperBelow(label, canvas, area) is { } paper && (area.X < paper.X + EdgeMargin || area.Max.X > paper.Max.X - EdgeMargin))
                wrong.Add($"{page.Name}: '{label.Text}' comes within {Math.Min(area.X - paper.X, paper.Max.X - area.Max.X):0} of the edge of its paper");
            foreach ((Label other, Rect its) in shown)
            {
                if (new Rect(area.Min + new Vector2(2), area.Size - new Vector2(4)).Overlaps(its))
                    wrong.Add($"{page.Name}: '{label.Text}' lies over '{other.Text}'");
            }
            shown.Add((label, area));
        }
    }

    /// <summary>Whether a paragraph ends with a line of one word, beside which the word before it would have had room.</summary>
    static bool LeavesWordAlone(Label label)
    {
        ReadOnlySpan<TextLine> lines = label.Layout.Lines;
        float space = label.Layout.FontSize * 0.3f;
        List<float> before = [];
        for (int i = 0; i < lines.Length; i++)
        {
            int end = i + 1 < lines.Length ? lines[i + 1].Start : label.Text.Length;
            List<float> words = WidthsOfWords(label, lines[i].Start, end);
            bool endsParagraph = end == label.Text.Length || label.Text[end - 1] == '\n';
            if (endsParagraph && words.Count == 1 && before.Count > 2 && before[^1] + space + words[0] < label.Layout.Size.X)
                return true;
            before = endsParagraph ? [] : words;
        }
        return false;
    }

    static List<float> WidthsOfWords(Label label, int start, int end)
    {
        List<float> widths = [0];
        for (int i = start; i < end; i++)
        {
            // Marks take no room.
            float advance = label.Layout.Characters[i].Advance;
            if (char.IsWhiteSpace(label.Text[i]) && advance > 0)
                widths.Add(0);
            else
                widths[^1] += advance;
        }
        widths.RemoveAll(static width => width == 0);
        return widths;
    }

    /// <summary>Where the drawing lies on which a text stands: the last one below it.</summary>
    static Rect? PaperBelow(Label label, Transform canvas, in Rect area)
    {
        Rect? paper = null;
        foreach (Graphic graphic in canvas.SceneObject.FindAllBelow<Graphic>())
        {
            if (graphic == label)
                break;
            if (graphic is MeshImage { IsOn: true, Drawing: not null } && OnCanvas(canvas, graphic.Transform, graphic.Transform.Rect) is var place && place.Contains(area.Center))
                paper = place;
        }
        return paper;
    }

    /// <summary>Japanese and Chinese may begin a new line anywhere.</summary>
    static bool BreaksWord(Label label)
    {
        foreach (TextLine line in label.Layout.Lines[1..])
        {
            if (label.Text[line.Start - 1] is < '\u2E80' and var last && label.Text[line.Start] < '\u2E80' && char.IsLetter(last) && char.IsLetter(label.Text[line.Start]))
                return true;
        }
        return false;
    }

    static Rect OnCanvas(Transform canvas, Transform from, in Rect area)
    {
        Vector3 min = canvas.ToLocalPoint(from.ToScenePoint(new(area.Min, 0))), max = canvas.ToLocalPoint(from.ToScenePoint(new(area.Max, 0)));
        return Rect.FromMinMax(min.AsVector2() + canvas.Size / 2, max.AsVector2() + canvas.Size / 2);
    }
}
