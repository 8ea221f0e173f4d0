using DezoCore.Depth;
using DezoPlayset.Core;
using DezoTouch;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>
/// A row of things that a finger pulls along, right or down. Let go, it glides on, comes back from beyond its ends and, once
/// something holds it by a tether, settles there. Speeds are per frame; positions say how far the row has been pulled on.
/// </summary>
public abstract partial class GlidingList : Component
{
    /// <summary>How far beyond an end a finger can pull: the farther, the less the row follows.</summary>
    const float Slack = 0.2f;

    /// <summary>The speed below which the row rests, in scene units a frame: less than this can't be seen.</summary>
    const float Stillness = 1e-5f;

    /// <summary>The part of the way to the finger that the row goes in a frame.</summary>
    [SceneData] public float DragResponse { get; set; }

    /// <summary>The part of the speed that is lost in a frame.</summary>
    [SceneData] public float Damping { get; set; }

    /// <summary>The part of the way to the tether that a frame adds to the speed.</summary>
    [SceneData] public float TetheredResponse { get; set; }
    [SceneData] public float TetheredDamping { get; set; }

    /// <summary>Carries the cells.</summary>
    [SceneData, FindBelow] public partial Moveable? ElementsMoveable { get; set; }
    [SceneData, FindBelow] public partial Grabbable? ElementsGrabbable { get; set; }

    /// <summary>The camera through which fingers are seen.</summary>
    [SceneData, FindMain] public partial Camera? Camera { get; set; }

    public bool CanGrab { get; set; } = true;

    /// <summary>The finger that pulls.</summary>
    public Touch? Touch { get; private set; }

    /// <summary>Where on the row the finger took hold.</summary>
    public float TouchStartScroll { get; private set; }

    /// <summary>The first and the last position where the row can rest.</summary>
    public Vector2 ElementsRange { get; protected set; }

    public bool IsTethered { get; protected set; }
    public float TetherScrollPosition { get; private set; }

    public bool IsGrabbed => ElementsGrabbable is { IsGrabbed: true };
    public abstract bool IsHorizontal { get; }
    public bool IsVertical => !IsHorizontal;

    /// <summary>The direction along the row: right or down.</summary>
    public Vector2 ScrollVector => IsHorizontal ? Vector2.UnitX : -Vector2.UnitY;

    public float ScrollPosition
    {
        get => ElementsMoveable is { } moveable ? -Vector2.Dot(moveable.LocalPosition, ScrollVector) : 0;
        set => ElementsMoveable?.LocalPosition = ScrollVector * -value;
    }

    public float ScrollVelocity
    {
        get => ElementsMoveable is { } moveable ? -Vector2.Dot(moveable.Velocity, ScrollVector) : 0;
        set => ElementsMoveable?.Velocity = ScrollVector * -value;
    }

    protected Layer? ElementsLayer => ElementsMoveable is { } moveable ? moveable.Find<Layer>() ?? moveable.SceneObject.Add<Layer>() : null;

    [ListensTo(nameof(ElementsGrabbable), nameof(Grabbable.OnGrab))]
    public void Grab(Grabbable grabbable, Touch touch)
    {
        if (!CanGrab)
            return;
        (Touch, TouchStartScroll) = (touch, ScrollValueOf(touch));
        ScrollVelocity = 0;
        IsTethered = false;
    }

    [ListensTo(nameof(ElementsGrabbable), nameof(Grabbable.OnRelease))]
    public virtual void Release(Grabbable grabbable, Touch touch)
    {
        if (IsGrabbed)
            IsTethered = false;
        Touch = null;
    }

    /// <summary>The part of the way to the finger that the row follows in a frame; beyond an end it is smaller.</summary>
    public float CalculateDragResponse(float displacement)
    {
        float position = ScrollPosition;
        float first = ElementsRange.X;
        float last = ElementsRange.Y;
        if (displacement < 0 && position < first)
            return DragResponse * Math.Clamp(1 - (first - position) / Slack, 0, 1);
        if (displacement > 0 && position > last)
            return DragResponse * Math.Clamp(1 - (position - last) / Slack, 0, 1);
        return DragResponse;
    }

    /// <summary>Forgets the finger: nobody tells a list that is switched off when the finger is gone.</summary>
    protected override void Disabled() => Touch = null;

    protected override void Reset()
    {
        DragResponse = 0.2f;
        Damping = 0.05f;
        TetheredResponse = 0.1f;
        TetheredDamping = 0.4f;
        ElementsMoveable = FindBelow<Moveable>() ?? AddElements();
        ElementsGrabbable = FindBelow<Grabbable>();
    }

    /// <summary>Lets the row glide to a position, but never beyond its ends.</summary>
    protected void TetherTo(float position) =>
        (IsTethered, TetherScrollPosition) = (true, Math.Clamp(position, ElementsRange.X, ElementsRange.Y));

    /// <summary>Puts the row at a position at once, even if a finger holds it. That finger loses it, and chooses nothing.</summary>
    protected void JumpTo(float position)
    {
        Touch = null;
        if (ElementsGrabbable is { IsGrabbed: true } grabbable)
            grabbable.Release(grabbable.Touch);
        ScrollPosition = position;
        ScrollVelocity = 0;
        IsTethered = false;
    }

    /// <summary>Puts an empty row back to its beginning: what it glided to is gone.</summary>
    protected void Rewind()
    {
        ScrollPosition = 0;
        ScrollVelocity = 0;
        IsTethered = false;
    }

    /// <summary>Moves the row on by one frame.</summary>
    protected void UpdateScroll()
    {
        if (IsGrabbed && Touch is { } touch)
        {
            float displacement = TouchStartScroll - ScrollValueOf(touch);
            ScrollVelocity = displacement * CalculateDragResponse(displacement);
        }
        float velocity = ScrollVelocity, position = ScrollPosition;
        if (IsTethered)
            velocity += (TetherScrollPosition - position) * TetheredResponse;
        velocity *= 1 - Math.Clamp(IsTethered ? TetheredDamping : Damping, 0, 1);
        if (!IsGrabbed && !IsTethered && (position < ElementsRange.X || position > ElementsRange.Y))
            TetherTo(position);
        ScrollVelocity = Math.Abs(velocity) > Stillness ? velocity : 0;
        if (ScrollVelocity != 0)
            ElementsMoveable?.ApplyVelocity();
    }

    /// <summary>How far along the row a point of the scene lies.</summary>
    protected float ScrollValueOf(Vector3 scenePoint) =>
        ElementsMoveable is { } moveable ? Vector2.Dot(moveable.Transform.ToLocalPoint(scenePoint).AsVector2(), ScrollVector) : 0;

    protected Vector3 ScenePointOf(Touch touch) => Camera is { } camera ? CameraUtils.TouchToWorldPoint(touch, Transform, camera) : default;

    float ScrollValueOf(Touch touch) => ScrollValueOf(ScenePointOf(touch));

    /// <summary>Puts the item on its cell without moving it on the screen.</summary>
    protected static void PutOn(SceneObject cell, SceneObject item)
    {
        if (item.Find<Layer>() is { } layer)
        {
            cell.Find<Layer>()!.Add(layer);
            return;
        }
        item.Transform.SetParent(cell.Transform);
        item.Transform.LocalPosition = item.Transform.LocalPosition with { Z = 0 };
    }

    /// <summary>Gives the item back to the view without moving it on the screen. One that was destroyed leaves nothing but its cell.</summary>
    protected void TakeOut(SceneObject item)
    {
        if (!item.Exists())
            return;
        if (item.Find<Layer>() is { } layer && ElementsLayer is { } elements)
            elements.Add(layer);
        else
            item.Transform.SetParent(Transform);
    }

    /// <summary>Destroys a thing that has to be out of sight at once: it lives until the end of the frame.</summary>
    protected static void PutAway(SceneObject thing)
    {
        thing.IsActive = false;
        thing.Destroy();
    }

    Moveable AddElements()
    {
        SceneObject elements = Author.Object("Elements", SceneObject);
        elements.Add<Layer>();
        elements.Add<Grabbable>();
        return elements.Add<Moveable>();
    }
}
