/*
 * Builds one scene with a card on a lone page and fills the card from top to bottom: a carousel,
 * its dots, a moving strip of signs, and a row with a tick box and a button to hold down. Each
 * helper adds its part below the object it is given. The dots need the carousel as their source,
 * so the pages are built first and handed on. The signs for the carousel's pages are built apart
 * from it, in a stock that is switched off.
 */
using Content.App;
using Content.Pages;
using DezoStore;
using Packer;
using StandaloneStore;
using Stagehand.UI;

namespace Content.Workshop;

/// <summary>What can be leafed through on a page, and a few smaller parts: <c>./play --scene carousels</c>.</summary>
sealed class Carousels : IContent
{
    /// <summary>
    /// The strip shows all of these, the carousel only the first four, so the order decides which
    /// signs become pages.
    /// </summary>
    static readonly string[] s_Signs = ["icon-well", "icon-letter", "icon-key", "icon-account", "icon-goodbye", "icon-question"];

    public void AddTo(Workbench bench) => bench.Scene("content/workshop/Carousels.scene", () => [Build(bench)]);

    static SceneObject Build(Workbench bench)
    {
        (SceneObject scene, SceneObject page) = LonePage.Begin("carousels");
        PageCard card = PageCards.AddPage(bench, page, 720);
        card.Title!.Says(bench, "SocialShareView.Title.Text");
        InteractiveCarousel carousel = AddPages(bench, card.Body);
        AddDots(bench, card.Body, carousel);
        AddStrip(bench, card.Body);
        SceneObject row = PageCards.AddRow(card.Body);
        AddSwap(bench, row);
        Button held = PageButtons.AddMain(bench, row);
        held.FindBelow<Label>()!.Says(bench, "AppUpdateView.PrimaryButton.Text");
        Author.Add<ButtonLongPress>(held.SceneObject).m_LongPressDuration = 1;
        return scene;
    }

    /// <summary>Adds what can be leafed through: signs, each on a sheet of its own.</summary>
    static InteractiveCarousel AddPages(Workbench bench, SceneObject body)
    {
        SceneObject window = AddWindow(body, "pages", 250);
        // The content hangs from the middle of the window's left edge, with its pivot there too,
        // so that it grows to the right only. Its width starts at zero and is left to the fitter
        // below; the height stays 230, like that of a leaf.
        SceneObject content = Author.Object("content", window);
        content.Transform.AnchorMin = new(0, 0.5f);
        content.Transform.AnchorMax = new(0, 0.5f);
        content.Transform.Pivot = new(0, 0.5f);
        content.Transform.Size = new(0, 230);
        HorizontalGroup row = Author.Add<HorizontalGroup>(content);
        // The group only places the leaves and leaves their size alone: each has to keep its full
        // 596, or it would no longer match the page size below.
        row.SetsWidth = false;
        row.SetsHeight = false;
        row.Alignment = TextAlignment.MiddleLeft;
        Author.Add<ContentFitter>(content).Width = FitMode.Preferred;
        ScrollView view = Author.Add<ScrollView>(window);
        view.Content = content.Transform;
        view.IsHorizontal = true;
        view.IsVertical = false;
        view.Edges = ScrollEdges.None;
        InteractiveCarousel carousel = Author.Add<InteractiveCarousel>(window);
        carousel.m_Content = content.Transform;
        // This is the width of one leaf, as no spacing is set between them: page 2 starts at 596,
        // page 3 at 1192. Change it together with the size of the leaves.
        carousel.m_PageSize = 596;
        carousel.m_IsTapForNextPageEnabled = true;

        // The leaves aren't put into the content here. They lie in an inactive parent, which keeps
        // them out of sight until they are taken from it.
        SceneObject stock = Author.Object("stock", body);
        stock.IsActive = false;
        foreach (string sign in s_Signs[..4])
        {
            SceneObject leaf = Author.Object(sign, stock);
            leaf.Transform.Size = new(596, 230);
            SceneObject paper = PageArt.Add(bench, leaf, "card-small", new(420, 210)).SceneObject;
            PageArt.Add(bench, paper, sign, new(120, 120)).SceneObject.Bounces();
        }
        return carousel;
    }

    static void AddDots(Workbench bench, SceneObject body, InteractiveCarousel carousel)
    {
        SceneObject row = Author.Object("dots", body);
        HorizontalGroup group = Author.Add<HorizontalGroup>(row);
        (group.Alignment, group.Spacing) = (TextAlignment.MiddleCenter, 4);
        SceneObject dot = Author.Object("dot", row);
        Author.Add<TouchShield>(dot);
        // The drawing of a dot is only 20 wide; the layout keeps 40 for it, so that neighbours
        // stay apart and a finger has more to hit.
        LayoutElement room = Author.Add<LayoutElement>(dot);
        (room.MinWidth, room.MinHeight) = (40, 40);
        MeshImage image = PageArt.Add(bench, dot, "page-dot", new(20, 20));
        Toggle toggle = Author.Add<Toggle>(dot);
        // The group sits on the row, not on the dot. Copies of the dot that keep this reference
        // share one group, so that one of them is on at a time.
        toggle.Group = Author.Add<ToggleGroup>(row);
        DrawnLook look = PageButtons.AddLook(bench, dot, image, new(PageArt.MeshOf(bench, "page-dot")));
        look.DrawingsWhenOn = new(PageArt.MeshOf(bench, "page-dot-here"));
        look.Focus!.Transform.Stretch(9);
        OfferCarouselIndicator dots = Author.Add<OfferCarouselIndicator>(row);
        (dots.m_Carousel, dots.m_IndicatorTemplate) = (carousel, toggle);
    }

    static void AddStrip(Workbench bench, SceneObject body)
    {
        SceneObject window = AddWindow(body, "strip", 116);
        MultipleShowingCarousel strip = Author.Add<MultipleShowingCarousel>(window);
        strip.m_BaseCarouselTransform = window.Transform;
        // Six icons of 100 with five gaps of 24 between them take 600 + 120 = 720, just the width
        // of the container. Another sign, size or spacing changes that sum.
        strip.m_Icons = [.. s_Signs.Select(sign => PageArt.MeshOf(bench, sign))];
        strip.m_ContainerWidth = 720;
        strip.m_IconWidth = 100;
        strip.m_IconHeight = 100;
        strip.m_Spacing = 24;
        strip.m_MinVelocity = -18;
        strip.m_MaxVelocity = 1600;
        strip.m_Friction = 0.96f;
    }

    static void AddSwap(Workbench bench, SceneObject row)
    {
        Toggle toggle = PageFields.AddTickBox(bench, row);
        // The search for the first label has to come before the second text is added: at this
        // point the tick box has only its own label, so there is no doubt which one is found.
        Label off = toggle.FindBelow<Label>()!.Says(bench, "AccountPasswordInput.Show.Text"), on = PageTexts.AddText(toggle.SceneObject).Says(bench, "AccountPasswordInput.Hide.Text");
        // The swap starts with the "off" text alone in sight; with both active they would show
        // together.
        on.SceneObject.IsActive = false;
        TextSwapToggle swap = Author.Add<TextSwapToggle>(toggle.SceneObject);
        (swap.m_OffTextGraphic, swap.m_OnTextGraphic) = (off, on);
        SetGraphicColorOnToggleValueChanged colour = Author.Add<SetGraphicColorOnToggleValueChanged>(toggle.SceneObject);
        colour.m_Graphic = on;
        colour.m_OffColor = PageArt.Ink;
        colour.m_OnColor = PageArt.Sea;
    }

    /// <summary>
    /// Makes a frame that cuts off what reaches beyond it. The height is given as a minimum to the
    /// layout, since the wide content inside isn't what should decide it.
    /// </summary>
    static SceneObject AddWindow(SceneObject body, string name, float height)
    {
        SceneObject window = Author.Object(name, body);
        Author.Add<LayoutElement>(window).MinHeight = height;
        Author.Add<Mask>(window);
        Author.Add<TouchShield>(window);
        return window;
    }
}
