namespace Stagehand.UI;

public enum ScrollEdges
{
    /// <summary>The content can be pulled a little beyond its ends, and comes back.</summary>
    Elastic,
    /// <summary>The content stops at its ends.</summary>
    Firm,
    /// <summary>The content has no ends.</summary>
    None,
}

/// <summary>
/// Moves a content that is larger than its window. Drags across its direction go to the next scroll view above.
/// </summary>
public sealed partial class ScrollView : Component, IPrepareDrag, IBeginDrag, IDrag, IEndDrag
{
    // The part of the speed that is left after a second.
    const float SpeedLeft = 0.135f;
    Vector2 m_GrabbedAt, m_PositionAtGrab, m_LastPosition;
    PointerEvent? m_DraggedBy;

    [SceneData] public Transform? Content { get => field.OrNull(); set; }

    /// <summary>The window through which the content is seen; without one, the object itself.</summary>
    [SceneData] public Transform? Window { get => field.OrNull() ?? Transform; set; }

    [SceneData] public bool IsHorizontal { get; set; }
    [SceneData] public bool IsVertical { get; set; } = true;
    [SceneData] public ScrollEdges Edges { get; set; }

    /// <summary>Whether the content glides on when it is let go.</summary>
    [SceneData] public bool HasInertia { get; set; } = true;

    /// <summary>How fast the content moves, in units of the canvas a second.</summary>
    public Vector2 Velocity { get; set; }

    /// <summary>How far the content is scrolled: (0, 0) shows its lower left end, (1, 1) the upper right one.</summary>
    public Vector2 NormalizedPosition
    {
        get
        {
            (Vector2 min, Vector2 max) = Range;
            Vector2 at = Content?.AnchoredPosition ?? default, room = max - min;
            // What fits into the window is at its beginning.
            return new(room.X > 0.01f ? (max.X - at.X) / room.X : 0, room.Y > 0.01f ? (max.Y - at.Y) / room.Y : 1);
        }
        set
        {
            (Vector2 min, Vector2 max) = Range;
            Velocity = default;
            MoveTo(max - (max - min) * value);
        }
    }

    /// <summary>Moves the content no farther than it takes to see all of a thing on it.</summary>
    public void Reveal(Transform thing)
    {
        if (Content is null)
            return;
        (Vector2 lower, Vector2 upper) = Ends(thing);
        Rect window = Window!.Rect;
        Velocity = default;
        MoveTo(Content.AnchoredPosition + Vector2.Max(window.Min - lower, default) + Vector2.Min(window.Max - upper, default));
    }

    public void PrepareDrag(PointerEvent pointer) => Velocity = default;

    public void BeginDrag(PointerEvent pointer)
    {
        Vector2 way = Vector2.Abs(pointer.Position - pointer.PressPosition);
        if (pointer.Dragged == SceneObject && (way.X > way.Y ? !IsHorizontal : !IsVertical))
        {
            pointer.PassDragOn();
            return;
        }
        if (Content is null)
            return;
        // Of several fingers, the latest leads.
        m_DraggedBy = pointer;
        m_GrabbedAt = PointOf(pointer);
        m_PositionAtGrab = Content.AnchoredPosition;
    }

    public void Drag(PointerEvent pointer)
    {
        if (m_DraggedBy != pointer || Content is null)
            return;
        Vector2 position = m_PositionAtGrab + PointOf(pointer) - m_GrabbedAt;
        Vector2 beyond = Beyond(position);
        if (Edges == ScrollEdges.Firm)
            position -= beyond;
        else if (Edges == ScrollEdges.Elastic)
            position -= new Vector2(Resist(beyond.X, Window!.Size.X), Resist(beyond.Y, Window.Size.Y));
        MoveTo(position);
    }

    public void EndDrag(PointerEvent pointer)
    {
        if (m_DraggedBy == pointer)
            m_DraggedBy = null;
    }

    protected override void Enabled()
    {
        Transform.NeedRectangle();
        m_LastPosition = Content?.AnchoredPosition ?? default;
    }

    protected override void Disabled()
    {
        m_DraggedBy = null;
        Velocity = default;
    }

    protected override void LateUpdate()
    {
        if (Content is not { } content || Clock.UnscaledDelta <= 0)
            return;
        if (m_DraggedBy is not null)
        {
            // A little smoothed: the last move before a finger leaves is often a short one.
            Vector2 speed = (content.AnchoredPosition - m_LastPosition) / Clock.UnscaledDelta;
            Velocity = HasInertia ? Vector2.Lerp(Velocity, speed, 0.35f) : default;
        }
        else
        {
            Glide(content, Clock.UnscaledDelta);
        }
        m_LastPosition = content.AnchoredPosition;
    }

    void Glide(Transform content, float seconds)
    {
        Vector2 beyond = Edges == ScrollEdges.None ? default : Beyond(content.AnchoredPosition);
        if (Velocity == default && beyond == default)
            return;
        Vector2 velocity = Velocity, position = content.AnchoredPosition;
        for (int axis = 0; axis < 2; axis++)
        {
            if (beyond[axis] != 0)
            {
                // Pulled back as by a spring that doesn't swing.
                velocity[axis] += (-beyond[axis] * 200 - velocity[axis] * 28) * seconds;
                if (Edges == ScrollEdges.Firm || MathF.Abs(beyond[axis]) < 0.05f && MathF.Abs(velocity[axis]) < 5)
                {
                    position[axis] -= beyond[axis];
                    velocity[axis] = 0;
                }
            }
            else
            {
                velocity[axis] *= MathF.Pow(SpeedLeft, seconds);
                if (MathF.Abs(velocity[axis]) < 1)
                    velocity[axis] = 0;
            }
        }
        Velocity = velocity;
        MoveTo(position + velocity * seconds);
    }

    void MoveTo(Vector2 position)
    {
        if (Content is not { } content)
            return;
        position = new(IsHorizontal ? position.X : content.AnchoredPosition.X, IsVertical ? position.Y : content.AnchoredPosition.Y);
        if (position != content.AnchoredPosition)
            content.AnchoredPosition = position;
    }

    /// <summary>The positions at which the content's upper right and lower left ends lie on those of the window.</summary>
    (Vector2 Min, Vector2 Max) Range
    {
        get
        {
            if (Content is not { } content)
                return default;
            (Vector2 lower, Vector2 upper) = Ends(content);
            Rect window = Window!.Rect;
            Vector2 at = content.AnchoredPosition, toUpper = at + window.Max - upper, toLower = at + window.Min - lower;
            // Content that fits begins at the left and at the top.
            return (new(Math.Min(toUpper.X, toLower.X), toUpper.Y), new(toLower.X, Math.Max(toUpper.Y, toLower.Y)));
        }
    }

    /// <summary>The content's corners as the window sees them.</summary>
    (Vector2 Lower, Vector2 Upper) Ends(Transform content)
    {
        Rect rect = content.Rect;
        Vector3 lower = Window!.ToLocalPoint(content.ToScenePoint(new(rect.Min, 0))), upper = Window.ToLocalPoint(content.ToScenePoint(new(rect.Max, 0)));
        return (lower.AsVector2(), upper.AsVector2());
    }

    /// <summary>How far a position is outside of the range.</summary>
    Vector2 Beyond(Vector2 position)
    {
        (Vector2 min, Vector2 max) = Range;
        Vector2 beyond = position - Vector2.Clamp(position, min, max);
        return new(IsHorizontal ? beyond.X : 0, IsVertical ? beyond.Y : 0);
    }

    /// <summary>The part of a pull beyond the end that the content doesn't follow.</summary>
    static float Resist(float pull, float size) =>
        size <= 0 ? pull : pull - (1 - 1 / (MathF.Abs(pull) * 0.55f / size + 1)) * size * MathF.Sign(pull);

    Vector2 PointOf(PointerEvent pointer) => SceneObject.FindAbove<Canvas>()?.ToLocal(pointer.Position, Window!) ?? pointer.Position;
}
