namespace DezoPlayset.Core;

/// <summary>
/// A body with a velocity in scene units per step. It never moves by itself: whoever drives it changes the velocity and calls
/// <see cref="ApplyVelocity"/> once in a step. Who moves or pushes it tells its listeners, and those of all bodies below it.
/// </summary>
public sealed class Moveable : Component
{
    const float SmallestSquared = 1e-10f;

    Vector2 m_LocalVelocity;
    List<Moveable> m_MoveableChildren = [];
    int m_Walks;

    /// <summary>Raised when the body has moved, with the way that it went in the scene.</summary>
    public event Action<Moveable, Vector2>? OnDidMove;

    /// <summary>Raised when the body was accelerated, with the change of velocity in the scene.</summary>
    public event Action<Moveable, Vector2>? OnDidAccelerate;

    /// <summary>Raised when the body, or one above it, has come under another parent; with the body that did.</summary>
    public event Action<Moveable, Moveable>? OnDidMoveInHierarchy;

    /// <summary>The parent as it was when the body last looked.</summary>
    public Transform? Parent { get; private set; }

    /// <summary>The nearest body above; none while this one is off.</summary>
    public Moveable? MoveableParent { get; private set; }

    /// <summary>The bodies whose nearest body above is this one.</summary>
    public IReadOnlyList<Moveable> MoveableChildren => m_MoveableChildren;

    public Vector2 Position
    {
        get => Transform.Position.AsVector2();
        set => Move(value - Position);
    }

    public Vector2 LocalPosition
    {
        get => Transform.LocalPosition.AsVector2();
        set => Move(TransformVector(value - LocalPosition));
    }

    public Vector2 Velocity
    {
        get => TransformVector(m_LocalVelocity);
        set => Accelerate(value - Velocity);
    }

    /// <summary>The velocity seen from the parent.</summary>
    public Vector2 LocalVelocity
    {
        get => m_LocalVelocity;
        set => Accelerate(TransformVector(value - m_LocalVelocity));
    }

    /// <summary>Tells that the body was accelerated, without changing its velocity.</summary>
    public static void TriggerAccelerationEvent(Moveable? moveable, Vector2 acceleration) => moveable.OrNull()?.NotifyDidAccelerate(acceleration);

    /// <summary>Moves the body by a step in the scene.</summary>
    public void Move(Vector2 delta)
    {
        Transform.LocalPosition += InverseTransformVector(delta).AsVector3();
        if (delta.LengthSquared() >= SmallestSquared)
            NotifyDidMove(delta);
    }

    public void Accelerate(Vector2 delta)
    {
        m_LocalVelocity += InverseTransformVector(delta);
        if (delta.LengthSquared() >= SmallestSquared)
            NotifyDidAccelerate(delta);
    }

    /// <summary>Moves the body one step on, as its velocity says.</summary>
    public void ApplyVelocity() => LocalPosition += m_LocalVelocity;

    /// <summary>Turns a vector of the parent's space into one of the scene.</summary>
    public Vector2 TransformVector(Vector2 vector) =>
        Transform.Parent is { } parent ? parent.ToSceneVector(vector.AsVector3()).AsVector2() : vector;

    public Vector2 InverseTransformVector(Vector2 vector) =>
        Transform.Parent is { } parent ? parent.ToLocalVector(vector.AsVector3()).AsVector2() : vector;

    /// <summary>Goes below another parent, or to the root of the scene, and stays where it is seen.</summary>
    public void SetParent(Transform? parent)
    {
        if (parent == Parent && parent == Transform.Parent)
            return;
        Transform.SetParent(parent);
        RefreshParent();
        NotifyDidMoveInHierarchy(this);
    }

    protected override void Enabled() => RefreshParent();

    protected override void Disabled() => JoinMoveableParent(null);

    void RefreshParent()
    {
        Parent = Transform.Parent;
        JoinMoveableParent(IsOn ? Parent?.FindAbove<Moveable>() : null);
    }

    void JoinMoveableParent(Moveable? parent)
    {
        if (parent == MoveableParent)
            return;
        MoveableParent?.ChildrenToChange().Remove(this);
        parent?.ChildrenToChange().Add(this);
        MoveableParent = parent;
    }

    /// <summary>The list of children, to be changed: a new one while somebody walks along the old. Drops of rain come and go in every frame, so otherwise nothing is copied.</summary>
    List<Moveable> ChildrenToChange() => m_Walks == 0 ? m_MoveableChildren : m_MoveableChildren = [.. m_MoveableChildren];

    void NotifyDidMove(Vector2 delta)
    {
        OnDidMove?.Invoke(this, delta);
        TellChildren(delta, static (child, delta) => child.NotifyDidMove(delta));
    }

    void NotifyDidAccelerate(Vector2 delta)
    {
        OnDidAccelerate?.Invoke(this, delta);
        TellChildren(delta, static (child, delta) => child.NotifyDidAccelerate(delta));
    }

    void NotifyDidMoveInHierarchy(Moveable root)
    {
        OnDidMoveInHierarchy?.Invoke(this, root);
        TellChildren(root, static (child, root) => child.NotifyDidMoveInHierarchy(root));
    }

    void TellChildren<T>(T news, Action<Moveable, T> tell)
    {
        if (m_MoveableChildren.Count == 0)
            return;
        m_Walks++;
        try
        {
            foreach (Moveable child in m_MoveableChildren)
                tell(child, news);
        }
        finally
        {
            m_Walks--;
        }
    }
}

public static class MoveableUtil
{
    public static Moveable? GetMoveable(object? item) => (item.OrNull() as IMoveable)?.Moveable.OrNull();
    public static Transform? GetTransform(object? item) => GetMoveable(item)?.Transform;
}
