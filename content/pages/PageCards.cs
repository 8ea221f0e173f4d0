using DezoStore;
using Packer;
using Stagehand.UI;

namespace Content.Pages;

/// <summary>A card and what belongs to it. <see cref="Body"/> places whatever is put on it from top to bottom.</summary>
readonly record struct PageCard(SceneObject Card, SceneObject Body, Label? Title = null, Button? Back = null, Button? Close = null);

/// <summary>The cards on which everything stands. They are as high as what is on them, and stand in the middle of the page.</summary>
static class PageCards
{
    const float HeaderHeight = 84;

    /// <summary>Adds the card of a whole page, with a title, and ways back and out in its corners.</summary>
    public static PageCard AddPage(Workbench bench, SceneObject page, float width, string title = "", bool hasBack = true, bool hasClose = true)
    {
        PageCard card = Add(bench, page, "card-large", width, new(62, 62, HeaderHeight + 36, 46));
        SceneObject header = PageArt.Add(bench, card.Card, "header").SceneObject;
        Author.Add<LayoutElement>(header).IsIgnored = true;
        (header.Transform.AnchorMin, header.Transform.AnchorMax) = (new(0, 1), Vector2.One);
        (header.Transform.OffsetMin, header.Transform.OffsetMax) = (new(8, -8 - HeaderHeight), new(-8, -8));
        Label label = PageTexts.Add(header, "title", title, PageArt.HeadingSize, PageArt.Paper, FontStyle.Bold).Align(TextAlignment.MiddleCenter).Fit(18);
        label.Transform.Stretch();
        (label.Transform.OffsetMin, label.Transform.OffsetMax) = (new(96, 8), new(-96, -4));
        return card with { Title = label, Back = hasBack ? AddCorner("back", 0) : null, Close = hasClose ? AddCorner("close", 1) : null };

        Button AddCorner(string sign, float side)
        {
            Button button = PageButtons.AddRound(bench, header, sign);
            button.Transform.AnchorMin = button.Transform.AnchorMax = new(side, 0.5f);
            button.Transform.AnchoredPosition = new(side == 0 ? 52 : -52, 2);
            return button;
        }
    }

    /// <summary>Adds the card of a question or a message.</summary>
    public static PageCard AddQuestion(Workbench bench, SceneObject page, float width) => Add(bench, page, "card-medium", width, new(48, 48, 44, 46));

    public static PageCard AddHint(Workbench bench, SceneObject page, float width) => Add(bench, page, "card-small", width, new(36, 36, 30, 34));

    /// <summary>Adds a row for things side by side, such as two buttons. They share the width.</summary>
    public static SceneObject AddRow(SceneObject parent, float spacing = 20)
    {
        SceneObject row = Author.Object("row", parent);
        HorizontalGroup group = Author.Add<HorizontalGroup>(row);
        group.Spacing = spacing;
        group.FillsWidth = true;
        group.FillsHeight = true;
        group.Alignment = TextAlignment.MiddleCenter;
        return row;
    }

    /// <summary>Adds a column for things below each other.</summary>
    public static SceneObject AddColumn(SceneObject parent, string name)
    {
        SceneObject column = Author.Object(name, parent);
        VerticalGroup group = Author.Add<VerticalGroup>(column);
        group.Spacing = 16;
        group.FillsWidth = true;
        group.Alignment = TextAlignment.UpperCenter;
        return column;
    }

    /// <summary>Adds empty room between two things.</summary>
    public static void AddGap(SceneObject parent, float height) => Author.Add<LayoutElement>(Author.Object("gap", parent)).MinHeight = height;

    static PageCard Add(Workbench bench, SceneObject page, string drawing, float width, Padding padding)
    {
        SceneObject card = Author.Object(drawing, page);
        card.Transform.Size = new(width, 300);
        PageArt.Show(bench, card, drawing).IsTouchable = true;
        VerticalGroup group = Author.Add<VerticalGroup>(card);
        (group.Padding, group.FillsWidth) = (padding, true);
        Author.Add<ContentFitter>(card).Height = FitMode.Preferred;
        Author.Add<FitsIntoPage>(card);
        return new(card, AddColumn(card, "body"));
    }
}
