/*
 * Builds the page as a tree of objects: a root with canvas and shade, a stand stretched over it,
 * and on the stand the card with drawing, picture, words and close button. Build adds the
 * PromoPage component first and fills its fields as the objects come to be, which is why
 * AddPicture and AddWords are handed the page. Lay puts single meshes of the drawing in place for
 * both.
 */
using Content.Pages;
using DezoBiz;
using DezoStore;
using Packer;
using Packer.Art;
using Stagehand.UI;

namespace Content.Promotion;

/// <summary>What a tap on the tile opens: the picture on the left, a few words on the right, and the way back in the corner.</summary>
static class Page
{
    static readonly Vector2 s_Size = new(700, 390), s_Picture = new(316, 300);

    public static SceneObject Build(Workbench bench)
    {
        SceneObject root = Author.Object("promotion");
        PromoPage page = Author.Add<PromoPage>(root);
        Author.Add<Canvas>(root).Order = 5;
        // A little larger than pages that are full of things.
        Author.Add<CanvasScaler>(root).ReferenceSize = new(1100, 690);
        page.Group = Author.Add<CanvasGroup>(root);
        SceneObject shade = Author.Object("shade", root);
        shade.Transform.Stretch();
        Author.Add<Image>(shade).Color = PageArt.Ink.WithAlpha(0.6f);

        SceneObject stand = Author.Object("stand", root);
        stand.Transform.Stretch();
        // What the page knows as its Card is this stretched stand, one level above the object
        // named "card", which carries FitsIntoPage and a size of its own.
        page.Card = stand.Transform;
        SceneObject card = Author.Object("card", stand);
        card.Transform.Size = s_Size;
        // The way back reaches over its corner.
        Author.Add<FitsIntoPage>(card).m_Margin = 40;
        ArtSheet drawing = bench.Drawing(PageArt.Sheet);
        foreach (string layer in (ReadOnlySpan<string>)["offer-shadow", "offer-mat", "offer-sheet"])
            Lay(card, drawing[layer].Mesh!, s_Size);
        AddPicture(card, drawing, page);
        AddWords(bench, card, page);
        page.CloseButton = PageButtons.AddRound(bench, card, "close");
        // Both anchors at one tie the button to the upper right corner of the card. On 700 by 390
        // that corner is 350 and 195 from the middle, and the offset below brings the button to
        // 340 and 183.
        page.CloseButton.Transform.AnchorMin = page.CloseButton.Transform.AnchorMax = Vector2.One;
        page.CloseButton.Transform.AnchoredPosition = new(-10, -12);
        return root;
    }

    static void AddPicture(SceneObject card, ArtSheet drawing, PromoPage page)
    {
        // Positions in the drawing count a hundred times on the card, so a window drawn at x =
        // -1.6 lands at -160. The corners come last, after the picture whose edges they hold.
        SceneObject window = Author.Object("window", card);
        (window.Transform.AnchoredPosition, window.Transform.Size) = (drawing["offer-window"].Position * 100, s_Picture);
        Lay(window, drawing["offer-window"].Mesh!, s_Picture);
        SceneObject picture = Author.Object("picture", window);
        picture.Transform.Size = s_Picture;
        page.Picture = Author.Add<Image>(picture);
        page.Picture.Color = PageArt.Backdrop;
        Lay(window, drawing["offer-corners"].Mesh!, s_Picture);
    }

    static void AddWords(Workbench bench, SceneObject card, PromoPage page)
    {
        // Counted from the middle of the card, the column reaches from 184 - 136 = 48 to 184 + 136
        // = 320, which leaves 30 up to the card's right edge.
        SceneObject words = Author.Object("words", card);
        (words.Transform.AnchoredPosition, words.Transform.Size) = (new(184, 0), new(272, 300));
        VerticalGroup column = page.Words = Author.Add<VerticalGroup>(words);
        column.Spacing = 14;
        column.FillsWidth = true;
        column.Alignment = TextAlignment.MiddleCenter;
        page.Title = PageTexts.AddHeading(words).Align(TextAlignment.MiddleCenter);
        page.Text = PageTexts.AddText(words).Align(TextAlignment.MiddleCenter);
        foreach (Label label in (ReadOnlySpan<Label>)[page.Title, page.Text])
        {
            // What it says comes from elsewhere, and later.
            label.Settings = label.Settings with { ReadsMarks = false };
            label.SceneObject.IsActive = false;
        }
        page.Waiting = Dialogs.AddDots(bench, words);
    }

    static void Lay(SceneObject on, Mesh mesh, Vector2 size)
    {
        SceneObject layer = Author.Object(mesh.Name, on);
        layer.Transform.Size = size;
        MeshImage image = Author.Add<MeshImage>(layer);
        (image.Drawing, image.DrawnSize) = (mesh, size);
    }
}
