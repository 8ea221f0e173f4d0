using DezoCore.Resources;
using DezoUtils;
using Stagehand.UI;

namespace DezoStore;

/// <summary>
/// Pages side by side that are turned by a swipe or a tap, and by themselves after a while. It stands beside a scroll view, which
/// follows the finger; as soon as the finger is lifted, the carousel leads.
/// </summary>
public partial class InteractiveCarousel : Component, IBeginDrag, IEndDrag, IPointerClick
{
    public enum SwipeDirection { None = 0, Right = 1, Left = 2, Up = 3, Down = 4 }

    const int EndlessScrollMinimumPageCount = 3;

    /// <summary>How fast the content nears its page. Each frame covers a share of the way that is left: this times the seconds that the frame lasts.</summary>
    const float Haste = 5;

    /// <summary>Raised with the current page, the next one, and whether it slides.</summary>
    public event Action<int, int, bool>? OnPageWillChange;
    public event Action? OnPageCountChange;

    [SceneData] internal float m_PageScaleSize = 1;
    [SceneData] internal ResourceReference?[] m_PageTemplates = [];
    [SceneData] internal bool m_ShufflePages;

    /// <summary>A swipe turns the page when it takes no more seconds than this, and goes farther than <see cref="m_SwipeDistance"/> in pixels.</summary>
    [SceneData] internal float m_SwipeTime = 0.5f;
    [SceneData] internal float m_SwipeDistance = 30;
    [SceneData] internal bool m_IsTapForNextPageEnabled;

    /// <summary>The distance from one page to the next, in units of the canvas.</summary>
    [SceneData] internal int m_PageSize;

    /// <summary>Where the content stands for the first page.</summary>
    [SceneData] internal float m_PageOffset;
    [SceneData] internal Transform? m_Content;

    /// <summary>Whether the first page follows the last one.</summary>
    [SceneData] internal bool m_EnableEndlessScroll = true;
    [SceneData] internal int m_VisiblePages = 1;
    [SceneData] internal bool m_RandomStartIndex;
    [SceneData] internal float m_AutoScrollIntervalInSeconds = 5;
    [SceneData] internal float m_PageTemplateScale = 1;
    ScrollView? m_ScrollRect;
    ViewListener? m_ViewListener;
    PointerEvent? m_DraggedBy;
    Vector2 m_BeginDragPosition;
    float m_DragTime;
    SwipeDirection m_SwipeDirection;
    bool m_IsInitialized;
    int m_IdleSincePage;
    float m_IdleTimeLeft;

    public ScrollView? ScrollRect => m_ScrollRect = m_ScrollRect.OrNull() ?? Find<ScrollView>();
    public float AutoScrollIntervalInSeconds => m_AutoScrollIntervalInSeconds;
    public Transform[]? PageTransforms { get; private set; }
    public int PageCount => PageTransforms?.Length ?? 0;
    public int PageIndex { get; set; }

    /// <summary>Where the content is on its way to.</summary>
    public Vector2 TargetPosition { get; set; }

    public bool CanSupportEndlessScroll => m_EnableEndlessScroll && PageCount >= WindowSize;

    /// <summary>0 for pages from left to right, 1 for those from top to bottom.</summary>
    private protected virtual int Axis => 0;

    int WindowSize => m_VisiblePages + 2;

    public Transform? GetPage(int pageIndex) => pageIndex >= 0 && pageIndex < PageCount ? PageTransforms![pageIndex] : null;

    public static Transform[] GetShuffledPages(Transform[] pages)
    {
        RandomArrayIndex bag = new(pages.Length);
        return Array.ConvertAll(pages, _ => pages[bag.Advance()]);
    }

    public void AddPages(Transform[] pages, bool shuffleNewPages)
    {
        if (shuffleNewPages)
            pages = GetShuffledPages(pages);
        foreach (Transform page in pages)
        {
            page.LocalScale = new(m_PageTemplateScale);
            page.SetParent(m_Content, keepScenePosition: false);
        }
        PageTransforms = [.. PageTransforms ?? [], .. pages];
        OnPageCountChange?.Invoke();
        if (CanSupportEndlessScroll)
            CalibrateEndlessScrollPosition(false, SwipeDirection.None);
    }

    /// <summary>Shows where the carousel begins. To be called once the first pages are in.</summary>
    public void Initialize()
    {
        GoToPage(0, false);
        m_IsInitialized = true;
        WaitForTurn();
        if (m_RandomStartIndex && PageCount > 0)
            PageIndex = Chance.Range(0, PageCount);
        if (!m_EnableEndlessScroll)
            return;
        if (CanSupportEndlessScroll)
        {
            CalibrateEndlessScrollPosition(false, SwipeDirection.None);
            ScrollRect?.Velocity = default;
        }
        else
        {
            StoreContext.Store.Error($"[InteractiveCarousel] - You must have a minimum of {EndlessScrollMinimumPageCount} carousel pages to support endless scroll.", this);
        }
    }

    public virtual void GoToPage(int targetPageIndex, bool isAnimated)
    {
        if (targetPageIndex == PageIndex || targetPageIndex < 0 || targetPageIndex >= PageCount)
            return;
        // A dot may lead back as well as on; the pages come from where the shorter way leads.
        bool isBack = m_SwipeDirection == SwipeDirection.Right || m_SwipeDirection == SwipeDirection.None && (targetPageIndex - PageIndex + PageCount) % PageCount > PageCount / 2;
        OnPageWillChange?.Invoke(PageIndex, targetPageIndex, isAnimated);
        PageIndex = targetPageIndex;
        if (CanSupportEndlessScroll)
            CalibrateEndlessScrollPosition(isAnimated, isBack ? SwipeDirection.Right : SwipeDirection.Left);
        else
            Aim(PageIndex, isAnimated);
    }

    public void GoToNextPage(bool allowWrap, bool isAnimated)
    {
        if (PageCount > 0 && (allowWrap || PageIndex != PageCount - 1))
            GoToPage((PageIndex + 1) % PageCount, isAnimated);
    }

    public void GoToPreviousPage(bool allowWrap, bool isAnimated)
    {
        if (PageCount > 0 && (allowWrap || PageIndex > 0))
            GoToPage((PageIndex + PageCount - 1) % PageCount, isAnimated);
    }

    public void BeginDrag(PointerEvent pointer)
    {
        if (pointer.Dragged != SceneObject)
            return;
        m_DraggedBy = pointer;
        m_BeginDragPosition = pointer.Position;
        m_DragTime = 0;
    }

    public virtual void EndDrag(PointerEvent pointer)
    {
        if (m_DraggedBy != pointer)
            return;
        m_DraggedBy = null;
        float way = pointer.Position.X - m_BeginDragPosition.X;
        m_SwipeDirection = way > 0 ? SwipeDirection.Right : SwipeDirection.Left;
        if (m_DragTime <= m_SwipeTime && MathF.Abs(way) > m_SwipeDistance || MathF.Abs(way) > m_PageSize / 2)
        {
            if (way > 0)
                GoToPreviousPage(CanSupportEndlessScroll, true);
            else
                GoToNextPage(CanSupportEndlessScroll, true);
            pointer.IsUsed = true;
        }
        m_SwipeDirection = SwipeDirection.None;
    }

    public void PointerClick(PointerEvent pointer)
    {
        if (m_IsTapForNextPageEnabled)
            GoToNextPage(true, true);
    }

    /// <summary>Puts the pages around the current one into their places, and the content where it shows that.</summary>
    protected virtual void CalibrateEndlessScrollPosition(bool isAnimated, SwipeDirection swipeDirection)
    {
        UpdateEndlessScrollPageStates();
        int before = 0;
        foreach (Transform child in m_Content!.Children)
        {
            if (child == PageTransforms![PageIndex])
                break;
            before += child.SceneObject.IsActive ? 1 : 0;
        }
        Aim(before, isAnimated);
        // The pages have moved by one place; the content does, too, so that nobody sees it.
        if (isAnimated)
            MoveContent(ContentPlace + (swipeDirection == SwipeDirection.Right ? -m_PageSize : m_PageSize));
    }

    protected override void Wake()
    {
        Aim(0, isAnimated: false);
        m_ViewListener = Find<ViewListener>() ?? SceneObject.Add<ViewListener>();
        m_ViewListener.ViewRepaintImpl = OnViewRepaint;
        m_ViewListener.GetNumberOfPagesImpl = () => PageCount;
        m_ViewListener.ShowPageImpl = (_, page) => GoToPage(page, false);
    }

    protected override void Start()
    {
        if (m_PageTemplates.Length == 0)
            return;
        List<Transform> pages = [];
        foreach (ResourceReference? reference in m_PageTemplates)
        {
            if (ResourceReferenceLoader.Load<SceneObject>(reference) is not { asset: SceneObject template })
                continue;
            SceneObject page = template.Copy();
            page.IsActive = true;
            pages.Add(page.Transform);
        }
        AddPages([.. pages], m_ShufflePages);
        OnViewRepaint(null);
        Initialize();
    }

    protected override void Update()
    {
        if (m_DraggedBy is { } pointer && pointer.Dragged != SceneObject)
            m_DraggedBy = null;
        if (m_DraggedBy is null)
        {
            MoveContent(float.Lerp(ContentPlace, TargetPosition[Axis], Math.Min(1, Clock.Delta * Haste)));
            ScrollRect?.Velocity = default;
        }
        else
        {
            m_DragTime += Clock.UnscaledDelta;
        }
        if (m_IsInitialized)
            TurnAfterAWhile();
    }

    protected override void Disabled() => ForgetDrag();

    protected override void Enabled() => WaitForTurn();

    private protected void ForgetDrag() => m_DraggedBy = null;

    float ContentPlace => m_Content.OrNull()?.AnchoredPosition[Axis] ?? 0;

    void MoveContent(float place)
    {
        if (m_Content.OrNull() is { } content)
            content.AnchoredPosition = content.AnchoredPosition.WithElement(Axis, place);
    }

    void Aim(int page, bool isAnimated)
    {
        float place = m_PageOffset - page * m_PageSize;
        TargetPosition = default(Vector2).WithElement(Axis, place);
        if (!isAnimated)
            MoveContent(place);
    }

    void UpdateEndlessScrollPageStates()
    {
        int size = WindowSize;
        foreach (Transform page in PageTransforms!)
            page.SceneObject.IsActive = false;
        for (int k = 0; k < size; k++)
        {
            Transform page = PageTransforms[((PageIndex - size / 2 + k) % PageCount + PageCount) % PageCount];
            page.SceneObject.IsActive = true;
            page.SiblingIndex = k;
        }
    }

    void WaitForTurn() => (m_IdleSincePage, m_IdleTimeLeft) = (PageIndex, m_AutoScrollIntervalInSeconds);

    void TurnAfterAWhile()
    {
        if (m_IdleSincePage != PageIndex)
            WaitForTurn();
        m_IdleTimeLeft -= Clock.Delta;
        if (m_IdleTimeLeft > 0)
            return;
        GoToNextPage(true, true);
        WaitForTurn();
    }

    void OnViewRepaint(View? view)
    {
        foreach (Transform page in PageTransforms ?? [])
        {
            foreach (IScaleResizer part in page.SceneObject.FindAllBelow<IScaleResizer>(includeInactive: true))
                part.OnResizeTransform(m_PageScaleSize);
            page.SceneObject.Find<IOfferCarouselPage>()?.Repaint();
        }
    }
}

/// <summary>A carousel whose pages go from top to bottom. A drag doesn't turn them: taps, time and dots do.</summary>
public sealed class VerticalInteractiveCarousel : InteractiveCarousel
{
    private protected override int Axis => 1;

    public override void EndDrag(PointerEvent pointer) => ForgetDrag();
}
