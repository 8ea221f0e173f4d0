using DezoCore.Resources;
using DezoStore;
using StandaloneStore;
using Stagehand.UI;

namespace Tests.Overlay;

public sealed class CarouselTests : TestSession
{
    readonly SceneObject m_Canvas;
    readonly SceneObject m_Window;

    public CarouselTests()
    {
        m_Canvas = new SceneObject("canvas").Add<Canvas>().SceneObject;
        DezoCore.EventSystems.EventSystemProvider.InitializeOnLoad();
        m_Window = new("window", m_Canvas);
        m_Window.Transform.Size = new(600, 300);
        m_Window.Add<TouchShield>();
    }

    InteractiveCarousel AddCarousel(int pages, bool isEndless)
    {
        SceneObject content = new("content", m_Window);
        content.Transform.Size = new(600, 300);
        ScrollView view = m_Window.Add<ScrollView>();
        view.Content = content.Transform;
        view.IsHorizontal = true;
        view.IsVertical = false;
        view.Edges = ScrollEdges.None;
        m_Window.IsActive = false;
        InteractiveCarousel carousel = m_Window.Add<InteractiveCarousel>();
        carousel.m_Content = content.Transform;
        carousel.m_PageSize = 600;
        carousel.m_EnableEndlessScroll = isEndless;
        m_Window.IsActive = true;
        carousel.AddPages([.. Enumerable.Range(0, pages).Select(static i => new SceneObject($"page {i}").Transform)], false);
        carousel.Initialize();
        Tick(2);
        return carousel;
    }

    void Swipe(float way, int frames) => Drag(new(way, 0), frames);

    void Drag(Vector2 way, int frames)
    {
        Vector2 at = new(640, 400);
        Input.Post(new FingerInput(1, FingerPhase.Began, at));
        Tick();
        for (int i = 1; i <= frames; i++)
        {
            Input.Post(new FingerInput(1, FingerPhase.Moved, at + way * i / frames));
            Tick();
        }
        Input.Post(new FingerInput(1, FingerPhase.Ended, at + way));
        Tick();
    }

    [Theory]
    [InlineData(true, 100, 6, 2)]
    [InlineData(false, 100, 6, 0)]
    [InlineData(false, -100, 6, 1)]
    [InlineData(false, -100, 50, 0)]
    [InlineData(false, -320, 50, 1)]
    [InlineData(false, -20, 2, 0)]
    public void A_swipe_turns_the_page_when_it_is_quick_or_goes_far(bool isEndless, float way, int frames, int page)
    {
        InteractiveCarousel carousel = AddCarousel(3, isEndless);
        Swipe(way, frames);
        Assert.Equal(page, carousel.PageIndex);
        Tick(120);
        Assert.Equal(carousel.TargetPosition.X, carousel.m_Content!.AnchoredPosition.X, 1f);
    }

    [Fact]
    public void Pages_turn_by_taps_and_by_themselves_and_the_dots_follow()
    {
        InteractiveCarousel carousel = AddCarousel(4, isEndless: true);
        carousel.m_IsTapForNextPageEnabled = true;
        SceneObject row = new("dots", m_Canvas) { IsActive = false };
        row.Transform.AnchoredPosition = new(0, -300);
        Toggle template = new SceneObject("dot", row).Add<Toggle>();
        template.Group = row.Add<ToggleGroup>();
        OfferCarouselIndicator dots = row.Add<OfferCarouselIndicator>();
        (dots.m_Carousel, dots.m_IndicatorTemplate) = (carousel, template);
        row.IsActive = true;
        Tick(3);
        Swipe(0, 1);
        Assert.Equal((1, "-1--"), (carousel.PageIndex, Shown()));
        Tick(290);
        Assert.Equal(1, carousel.PageIndex);
        Until("the page has turned by itself", () => carousel.PageIndex == 2, limit: 0.5f);
        Assert.Equal("--1-", Shown());
        row.Transform.Children[1].Find<Toggle>()!.Value = true;
        Assert.Equal((0, "1---"), (carousel.PageIndex, Shown()));
        // What was seen is still seen, and glides away.
        Assert.True(MathF.Abs(carousel.m_Content!.AnchoredPosition.X - carousel.TargetPosition.X) > 500);

        string Shown() => string.Concat(row.FindAllBelow<Toggle>().Select(static dot => dot.Value ? "1" : "-"));
    }

    /// <summary>Some of their parts may be larger where there is more room.</summary>
    [Fact]
    public void Pages_can_come_from_templates_in_any_order()
    {
        StoredContent content = new([], "1", "2", "3", "4");
        for (int i = 1; i <= 4; i++)
        {
            SceneObject page = Author.Object($"{i}");
            Author.Add<ScaleResizerComponent>(Author.Object("picture", page));
            content.PutTemplate($"{i}", page);
        }
        HashSet<string> orders = [];
        for (int round = 0; round < 5; round++)
        {
            SceneObject window = new("window", m_Canvas) { IsActive = false };
            InteractiveCarousel carousel = window.Add<InteractiveCarousel>();
            carousel.m_Content = new SceneObject("content", window).Transform;
            carousel.m_PageSize = 600;
            carousel.m_PageScaleSize = 1.5f;
            carousel.m_ShufflePages = true;
            carousel.m_PageTemplates = [.. Enumerable.Range(1, 4).Select(static i => new ResourceReference { Guid = $"{i}" })];
            window.IsActive = true;
            Tick(2);
            Assert.All(carousel.PageTransforms!, static page => Assert.Equal(new(1.5f), page.Children[0].LocalScale));
            string order = string.Concat(carousel.PageTransforms!.Select(static page => page.Name));
            Assert.Equal("1234", string.Concat(order.Order()));
            orders.Add(order);
        }
        Assert.True(orders.Count > 1);
    }

    [Fact]
    public void A_carousel_without_an_end_needs_three_pages()
    {
        AddCarousel(2, isEndless: true);
        Assert.Contains("minimum of 3", Assert.Single(TakeLog()));
    }

    [Fact]
    public void A_strip_with_few_signs_goes_round_and_survives_a_drag_that_takes_no_time()
    {
        m_Window.IsActive = false;
        MultipleShowingCarousel strip = m_Window.Add<MultipleShowingCarousel>();
        strip.m_BaseCarouselTransform = m_Window.Transform;
        strip.m_ContainerWidth = 600;
        strip.m_IconWidth = 100;
        strip.m_IconHeight = 100;
        (strip.m_Friction, strip.m_MaxVelocity) = (0.95f, 1500);
        strip.SetIcons([new Mesh("a"), new Mesh("b")]);
        m_Window.IsActive = true;
        strip.BuildCarousel();
        Assert.Equal(["App Icon 2", "App Icon 1", "App Icon 2"], strip.IconRoot!.Children.Take(3).Select(static icon => icon.Name));
        PointerEvent pointer = new();
        strip.BeginDrag(pointer);
        strip.EndDrag(pointer);
        Tick();
        Assert.Equal(0, strip.IconRoot.LocalPosition.X);
        Swipe(-200, 3);
        int before = strip.CurrentIndex;
        Until("it has gone on by a sign", () => strip.CurrentIndex != before);
        Assert.True(float.IsFinite(strip.IconRoot.LocalPosition.X));
        Assert.Equal((4, 0, 1), (MultipleShowingCarousel.GetProperIndex(-1, 5), MultipleShowingCarousel.GetProperIndex(5, 5), MultipleShowingCarousel.GetProperIndex(-7, 2)));
    }

    [Fact]
    public void Pages_below_each_other_turn_by_a_tap_and_not_by_a_drag()
    {
        SceneObject content = new("content", m_Window);
        m_Window.IsActive = false;
        VerticalInteractiveCarousel carousel = m_Window.Add<VerticalInteractiveCarousel>();
        carousel.m_Content = content.Transform;
        carousel.m_PageSize = -300;
        carousel.m_IsTapForNextPageEnabled = true;
        ScrollView view = m_Window.Add<ScrollView>();
        (view.Content, view.Edges) = (content.Transform, ScrollEdges.None);
        m_Window.IsActive = true;
        carousel.AddPages([.. Enumerable.Range(0, 4).Select(static i => new SceneObject($"page {i}").Transform)], false);
        carousel.Initialize();
        Drag(new(0, 200), 6);
        Tick(120);
        Assert.Equal((0, 300), (carousel.PageIndex, MathF.Round(content.Transform.AnchoredPosition.Y)));
        carousel.PointerClick(new());
        // The first page has gone up by one place in its row, and is still where it was seen.
        Assert.Equal((1, 0, 0), (carousel.PageIndex, carousel.PageTransforms![0].SiblingIndex, MathF.Round(content.Transform.AnchoredPosition.Y)));
        Tick(120);
        Assert.Equal(300, MathF.Round(content.Transform.AnchoredPosition.Y));
    }

    IconScrollingCarousel AddStrip()
    {
        SceneObject content = new("content", m_Window);
        m_Window.IsActive = false;
        ScrollView view = m_Window.Add<ScrollView>();
        view.Content = content.Transform;
        view.IsHorizontal = true;
        view.IsVertical = false;
        view.Edges = ScrollEdges.None;
        IconScrollingCarousel strip = m_Window.Add<IconScrollingCarousel>();
        (strip.m_Content, strip.m_ScrollRect) = (content.Transform, view);
        m_Window.IsActive = true;
        return strip;
    }

    [Theory]
    [InlineData(150, 0)]
    // That one is meant for the page around the strip.
    [InlineData(0, 150)]
    public void A_strip_moves_by_itself_until_it_is_touched_and_again_after_a_while(float x, float y)
    {
        Transform content = AddStrip().m_Content!;
        Tick(115);
        Assert.Equal(0, content.AnchoredPosition.X);
        Tick(65);
        Assert.InRange(content.AnchoredPosition.X, 9, 11);
        AssertCostsNoMemory(() => Tick(5));
        Drag(new(x, y), 10);
        Until("it rests", () => m_Window.Find<ScrollView>()!.Velocity == default);
        Tick(130);
        float rested = content.AnchoredPosition.X;
        Tick(60);
        Assert.Equal(10, content.AnchoredPosition.X - rested, 0.5f);
    }

    /// <summary>Also when another one held it before, and leaves.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_strip_begins_anew_under_the_finger(bool isSecond)
    {
        IconScrollingCarousel strip = AddStrip();
        strip.m_ContainerSize = 200;
        Transform content = strip.m_Content!;
        Tick();
        Vector2 at = new(400, 400);
        if (isSecond)
        {
            Input.Post(new FingerInput(2, FingerPhase.Began, at));
            Tick();
            Input.Post(new FingerInput(2, FingerPhase.Moved, at + new Vector2(90, 0)));
            Tick();
        }
        Input.Post(new FingerInput(1, FingerPhase.Began, at));
        float farthest = 0;
        for (int way = 0; way <= 300; way += 10)
        {
            Input.Post(new FingerInput(1, FingerPhase.Moved, at + new Vector2(way, 0)));
            if (isSecond && way == 100)
                Input.Post(new FingerInput(2, FingerPhase.Ended, at));
            Tick();
            farthest = Math.Max(farthest, content.AnchoredPosition.X);
        }
        Assert.InRange(farthest, 150, 200);
        Assert.InRange(content.AnchoredPosition.X, 50, 100);
        Input.Post(new FingerInput(1, FingerPhase.Ended, at + new Vector2(300, 0)));
        Tick();
        Assert.InRange(m_Window.Find<ScrollView>()!.Velocity.X, 1, strip.m_MaxVelocity);
    }

    /// <summary>The second one comes while the first one pulls, and stays when that leaves.</summary>
    void PullWithTwoFingers(Vector2 first, Vector2 second)
    {
        Vector2 at = new(640, 400);
        Tick();
        for (int step = 0; step <= 30; step++)
        {
            Input.Post(new FingerInput(1, step == 0 ? FingerPhase.Began : FingerPhase.Moved, at + first * step / 30));
            if (step >= 10)
                Input.Post(new FingerInput(2, step == 10 ? FingerPhase.Began : FingerPhase.Moved, at + second * (step - 10) / 20));
            Tick();
        }
        Input.Post(new FingerInput(1, FingerPhase.Ended, at + first));
        Tick();
    }

    [Fact]
    public void A_strip_waits_for_the_finger_that_is_left()
    {
        MultipleShowingCarousel strip = m_Window.Add<MultipleShowingCarousel>();
        strip.m_BaseCarouselTransform = m_Window.Transform;
        (strip.m_MinVelocity, strip.m_MaxVelocity) = (50, 1500);
        PullWithTwoFingers(new(100, 0), new(100, 0));
        float held = strip.IconRoot!.LocalPosition.X;
        Tick(60);
        Assert.Equal(held, strip.IconRoot.LocalPosition.X);
    }

    [Fact]
    public void A_row_that_covers_a_page_lets_go_of_it_whatever_another_finger_does()
    {
        SceneObject page = new("page", m_Canvas), content = new("content", page);
        ScrollView view = page.Add<ScrollView>();
        page.Transform.Size = content.Transform.Size = new(300, 300);
        view.Content = content.Transform;
        PassThroughDragHandler row = m_Window.Add<PassThroughDragHandler>();
        row.m_ScrollRects = [view];
        row.m_AllowHorizontalPass = false;
        PullWithTwoFingers(new(0, 90), new(90, 0));
        Assert.InRange(content.Transform.AnchoredPosition.Y, 30, 90);
        Until("the page is back in its place", () => MathF.Abs(content.Transform.AnchoredPosition.Y) < 0.01f, limit: 2);
    }

    [Theory]
    [InlineData(true, true, 0, 120, 120)]
    [InlineData(true, true, 120, 0, 0)]
    [InlineData(false, true, 0, 120, 0)]
    [InlineData(true, true, 120, 120, 0)]
    public void A_row_that_covers_a_page_hands_its_drags_on(bool passesVertical, bool passesHorizontal, float x, float y, float scrolled)
    {
        SceneObject page = new("page", m_Canvas), content = new("content", page);
        ScrollView view = page.Add<ScrollView>();
        view.Content = content.Transform;
        view.Edges = ScrollEdges.None;
        view.HasInertia = false;
        PassThroughDragHandler row = m_Window.Add<PassThroughDragHandler>();
        row.m_ScrollRects = [view, null];
        row.m_AllowVerticalPass = passesVertical;
        row.m_AllowHorizontalPass = passesHorizontal;
        Tick();
        Drag(new(x, y), 12);
        // What it takes to become a drag doesn't count.
        Assert.InRange(content.Transform.AnchoredPosition.Y, scrolled * 0.7f, scrolled);
        Assert.Equal(0, content.Transform.AnchoredPosition.X);
    }
}
