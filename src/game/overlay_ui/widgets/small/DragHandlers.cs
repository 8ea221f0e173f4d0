using Stagehand.UI;

namespace DezoStore;

/// <summary>Hands drags on to scroll views that lie below it, as when a row of pictures covers a page that scrolls.</summary>
public sealed partial class PassThroughDragHandler : Component, IPrepareDrag, IBeginDrag, IDrag, IEndDrag
{
    [SceneData] internal ScrollView?[] m_ScrollRects = [];
    [SceneData] internal bool m_AllowVerticalPass = true;
    [SceneData] internal bool m_AllowHorizontalPass = true;

    /// <summary>The fingers whose drags are handed on. For each, its own direction decides.</summary>
    readonly List<PointerEvent> m_Passed = [];

    public void PrepareDrag(PointerEvent pointer)
    {
        foreach (ScrollView? view in m_ScrollRects)
            view.OrNull()?.PrepareDrag(pointer);
    }

    public void BeginDrag(PointerEvent pointer)
    {
        Vector2 way = Vector2.Abs(pointer.Delta);
        if (!(m_AllowHorizontalPass && way.Y < way.X || m_AllowVerticalPass && way.X < way.Y))
            return;
        m_Passed.Add(pointer);
        foreach (ScrollView? view in m_ScrollRects)
            view.OrNull()?.BeginDrag(pointer);
    }

    public void Drag(PointerEvent pointer)
    {
        foreach (ScrollView? view in m_Passed.Contains(pointer) ? m_ScrollRects : [])
            view.OrNull()?.Drag(pointer);
    }

    public void EndDrag(PointerEvent pointer)
    {
        foreach (ScrollView? view in m_Passed.Remove(pointer) ? m_ScrollRects : [])
            view.OrNull()?.EndDrag(pointer);
    }

    protected override void Disabled()
    {
        while (m_Passed.Count > 0)
            EndDrag(m_Passed[^1]);
    }
}

/// <summary>Tells when the scroll view beside it is dragged.</summary>
public sealed class ScrollRectObserver : Component, IBeginDrag, IEndDrag
{
    ScrollView? m_ScrollRect;

    public Action? BeginDragAction { get; set; }
    public Action? EndDragAction { get; set; }

    public ScrollView? ScrollRect => m_ScrollRect = m_ScrollRect.OrNull() ?? Find<ScrollView>();

    public void BeginDrag(PointerEvent pointer) => BeginDragAction?.Invoke();
    public void EndDrag(PointerEvent pointer) => EndDragAction?.Invoke();
}
