using Stagehand.UI;

namespace StandaloneStore;

/// <summary>A strip in a scroll view that begins anew at its ends, and moves by itself when nobody has touched it for a while.</summary>
public sealed partial class IconScrollingCarousel : Component, IBeginDrag, IDrag, IEndDrag
{
    public enum MovementDirection { None = 0, Right = 1, Left = 2 }

    [SceneData] internal Transform? m_Content;
    [SceneData] internal ScrollView? m_ScrollRect;

    /// <summary>The way, in units of the canvas, after which the strip looks as it did at its beginning.</summary>
    [SceneData] internal float m_ContainerSize = 1200;
    [SceneData] internal float m_StartingOffset;
    [SceneData] internal float m_MaxVelocity = 1000;
    [SceneData] internal float m_DelayUntilAutoMovement = 2;
    [SceneData] internal float m_MovementSpeed = 10;
    bool m_AutoMoving;
    PointerEvent? m_DraggedBy;
    float m_DelayTimer;
    Vector2 m_DragStartPosition;
    MovementDirection m_MovementDirection;

    public void SetSwipingDirection(float start, float end) => m_MovementDirection = end - start > 0 ? MovementDirection.Right : MovementDirection.Left;

    public void ClampScrollRectVelocity()
    {
        if (m_ScrollRect.OrNull() is not { } view)
            return;
        view.Velocity = view.Velocity with { X = Math.Clamp(view.Velocity.X, -m_MaxVelocity, m_MaxVelocity) };
        CorrectBounceBackVelocity();
    }

    /// <summary>Lets the strip glide on in the direction of the swipe, whatever the scroll view makes of it.</summary>
    public void CorrectBounceBackVelocity()
    {
        if (m_ScrollRect.OrNull() is not { } view)
            return;
        float speed = view.Velocity.X;
        if (m_MovementDirection == MovementDirection.Right && speed < 0 || m_MovementDirection == MovementDirection.Left && speed > 0)
            view.Velocity = view.Velocity with { X = -speed };
    }

    public void ResetContentPosition() => Move(-(m_Content.OrNull()?.AnchoredPosition.X ?? 0));

    public void BeginDrag(PointerEvent pointer)
    {
        (m_DragStartPosition, m_MovementDirection) = (pointer.Position, MovementDirection.None);
        (m_AutoMoving, m_DraggedBy) = (false, pointer);
    }

    public void Drag(PointerEvent pointer)
    {
        if (pointer == m_DraggedBy)
            SetSwipingDirection(m_DragStartPosition.X, pointer.Position.X);
    }

    public void EndDrag(PointerEvent pointer)
    {
        if (pointer != m_DraggedBy)
            return;
        (m_DraggedBy, m_DelayTimer) = (null, 0);
        SetSwipingDirection(m_DragStartPosition.X, pointer.Position.X);
        ClampScrollRectVelocity();
    }

    protected override void Start() => Move(m_StartingOffset);

    protected override void Update()
    {
        // A drag across its direction goes on to what lies around it, and ends there.
        if (m_DraggedBy is { } pointer && pointer.Dragged != SceneObject)
            m_DraggedBy = null;
        if (m_Content.OrNull() is { } content && MathF.Abs(content.AnchoredPosition.X) > m_ContainerSize)
        {
            ClampScrollRectVelocity();
            ResetContentPosition();
            // The finger takes hold of it anew: the scroll view would lead it back to where it was.
            if (m_DraggedBy is not null)
                m_ScrollRect.OrNull()?.BeginDrag(m_DraggedBy);
        }
        if (m_AutoMoving)
        {
            if (m_ScrollRect.OrNull() is null or { Velocity: { X: 0, Y: 0 } })
                Move(Clock.Delta * m_MovementSpeed);
            else
                m_DelayTimer = 0;
        }
        else if (m_DraggedBy is null)
        {
            m_DelayTimer += Clock.Delta;
            m_AutoMoving = m_DelayTimer >= m_DelayUntilAutoMovement;
        }
    }

    protected override void Disabled() => m_DraggedBy = null;

    void Move(float way)
    {
        if (m_Content.OrNull() is { } content)
            content.AnchoredPosition += new Vector2(way, 0);
    }
}
