namespace Stagehand;

/// <summary>The rectangle of an object that takes up room on a canvas; all other objects do without.</summary>
[SceneData]
sealed partial class RectangleData
{
    [SceneData] public Vector2 AnchorMin = new(0.5f);
    [SceneData] public Vector2 AnchorMax = new(0.5f);
    [SceneData] public Vector2 Pivot = new(0.5f);
    [SceneData] public Vector2 AnchoredPosition;
    [SceneData] public Vector2 SizeDelta = new(100);
    [SceneData] public Vector2 Size = new(100);
}

// The rectangle of an object hangs on two anchors, which are points of its parent's rectangle, from (0, 0) at the lower left
// to (1, 1) at the upper right. Between anchors that lie apart it stretches with the parent.
partial class Transform
{
    [SceneData] RectangleData? m_Rectangle;

    /// <summary>Whether the object has a rectangle. Setting any value of the rectangle gives it one.</summary>
    public bool HasRectangle => m_Rectangle is not null;

    /// <summary>The rectangle as the object itself sees it: the pivot is at (0, 0).</summary>
    public Rect Rect => m_Rectangle is { } own ? new(-own.Pivot * own.Size, own.Size) : default;

    /// <summary>Grows whenever the rectangle takes another size, or its pivot moves.</summary>
    public int RectVersion { get; private set; }

    public Vector2 AnchorMin
    {
        get => m_Rectangle?.AnchorMin ?? new(0.5f);
        set => Change(ref NeedRectangle().AnchorMin, value);
    }

    public Vector2 AnchorMax
    {
        get => m_Rectangle?.AnchorMax ?? new(0.5f);
        set => Change(ref NeedRectangle().AnchorMax, value);
    }

    /// <summary>The point of the rectangle that is the object's position, and about which it turns and grows.</summary>
    public Vector2 Pivot
    {
        get => m_Rectangle?.Pivot ?? new(0.5f);
        set => Change(ref NeedRectangle().Pivot, value, isNew: true);
    }

    /// <summary>The way from the anchors to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => m_Rectangle?.AnchoredPosition ?? default;
        set => Change(ref NeedRectangle().AnchoredPosition, value);
    }

    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => m_Rectangle?.SizeDelta ?? default;
        set => Change(ref NeedRectangle().SizeDelta, value);
    }

    /// <summary>Width and height, wherever the anchors are.</summary>
    public Vector2 Size
    {
        get => m_Rectangle?.Size ?? default;
        set => SizeDelta += value - Size;
    }

    /// <summary>The way from the lower anchor to the lower left corner. Setting it leaves the upper right corner where it is.</summary>
    public Vector2 OffsetMin
    {
        get => AnchoredPosition - SizeDelta * Pivot;
        set
        {
            Vector2 step = value - OffsetMin;
            AnchoredPosition += step * (Vector2.One - Pivot);
            SizeDelta -= step;
        }
    }

    /// <summary>The way from the upper anchor to the upper right corner. Setting it leaves the lower left corner where it is.</summary>
    public Vector2 OffsetMax
    {
        get => AnchoredPosition + SizeDelta * (Vector2.One - Pivot);
        set
        {
            Vector2 step = value - OffsetMax;
            AnchoredPosition += step * Pivot;
            SizeDelta += step;
        }
    }

    /// <summary>Lets the rectangle fill that of its parent, but for a margin.</summary>
    public void Stretch(float margin = 0)
    {
        (AnchorMin, AnchorMax) = (Vector2.Zero, Vector2.One);
        (AnchoredPosition, SizeDelta) = (Vector2.Zero, new(-2 * margin));
    }

    /// <summary>The corners in the scene: lower left, upper left, upper right, lower right.</summary>
    public void GetSceneCorners(Span<Vector3> corners)
    {
        Rect rect = Rect;
        corners[0] = ToScenePoint(new(rect.Min, 0));
        corners[1] = ToScenePoint(new(rect.X, rect.Max.Y, 0));
        corners[2] = ToScenePoint(new(rect.Max, 0));
        corners[3] = ToScenePoint(new(rect.Max.X, rect.Y, 0));
    }

    /// <summary>The rectangle of the object. An object without one gets it now, right where it stands.</summary>
    internal RectangleData NeedRectangle()
    {
        if (m_Rectangle is null)
        {
            m_Rectangle = new();
            KeepAnchoredPosition();
            FitRectangle(isNew: true);
        }
        return m_Rectangle;
    }

    /// <summary>Hangs the rectangle on the parent's left (axis 0) or upper edge (axis 1), at this distance from it.</summary>
    internal void PlaceInParent(int axis, float distance, float size)
    {
        RectangleData own = NeedRectangle();
        if (!Accepts((distance + size) * 0 == 0))
            return;
        own.AnchorMin[axis] = own.AnchorMax[axis] = axis;
        own.SizeDelta[axis] = size;
        own.AnchoredPosition[axis] = axis == 0 ? distance + size * own.Pivot[axis] : -distance - size * (1 - own.Pivot[axis]);
        FitRectangle();
    }

    void Change(ref Vector2 value, Vector2 to, bool isNew = false)
    {
        if (!Accepts(to * 0 == Vector2.Zero))
            return;
        value = to;
        FitRectangle(isNew);
    }

    /// <summary>Brings size and position in line with the anchors, here and in everything below that hangs on this rectangle.</summary>
    void FitRectangle(bool isNew = false)
    {
        if (m_Rectangle is not { } own)
            return;
        Rect parent = Parent?.Rect ?? default;
        Vector2 size = parent.Size * (own.AnchorMax - own.AnchorMin) + own.SizeDelta;
        Vector2 position = AnchorPoint(parent) + own.AnchoredPosition;
        if (position != m_LocalPosition.AsVector2())
        {
            m_LocalPosition = new(position, m_LocalPosition.Z);
            MarkStale();
        }
        if (size == own.Size && !isNew)
            return;
        own.Size = size;
        RectVersion++;
        foreach (Transform child in m_Children)
            child.FitRectangle();
    }

    /// <summary>Brings the distance to the anchors in line with a local position that was set.</summary>
    void KeepAnchoredPosition()
    {
        if (m_Rectangle is { } own)
            own.AnchoredPosition = m_LocalPosition.AsVector2() - AnchorPoint(Parent?.Rect ?? default);
    }

    Vector2 AnchorPoint(in Rect parent) => parent.Min + parent.Size * (AnchorMin + (AnchorMax - AnchorMin) * Pivot);
}
