using DezoPlayset.Core;

namespace DezoPlayset.Rigs;

/// <summary>
/// Keeps the body on its object at the place of a dock where it was tied. The body feels that as velocity, so that what hangs
/// on it swings.
/// </summary>
public interface IAnchor
{
    IDock? Dock { get; }

    /// <summary>Raised after every step of the dock.</summary>
    event Action<IAnchor>? OnDidApplyAnchor;
}

/// <summary>Follows the place of its dock, and nothing else of it.</summary>
public sealed partial class PartAnchor : Component, IMoveable, IAnchor
{
    public event Action<IAnchor>? OnDidApplyAnchor;

    public IDock? Dock
    {
        get => TiedTo;
        set
        {
            if (value == TiedTo)
                return;
            TiedTo = value;
            if (IsOn)
                RefreshAnchorPoint();
        }
    }

    /// <summary>The point to which the body is tied, seen from the dock.</summary>
    public Vector2 AnchorPoint { get; set; }

    [Find] public partial Moveable? Moveable { get; }

    [SceneData] partial IDock? TiedTo { get; set; }

    /// <summary>Ties the body to the place of the dock where it is now.</summary>
    public void RefreshAnchorPoint()
    {
        if (Dock is { } dock && Moveable is { } moveable)
            AnchorPoint = dock.Transform.ToLocalPoint(moveable.Position.AsVector3()).AsVector2();
    }

    public void ApplyAnchor()
    {
        if (Dock is { } dock)
            Follow(Moveable, dock.Transform.ToScenePoint(AnchorPoint.AsVector3()).AsVector2(), 1);
        OnDidApplyAnchor?.Invoke(this);
    }

    /// <param name="tracking">The part of the way that a step covers.</param>
    internal static void Follow(Moveable? body, Vector2 target, float tracking)
    {
        if (body is null)
            return;
        body.Velocity = (target - body.Position) * tracking;
        body.ApplyVelocity();
    }

    protected override void Enabled() => RefreshAnchorPoint();

    [ListensTo(nameof(TiedTo))]
    void OnDidUpdate(IDock dock) => ApplyAnchor();
}

/// <summary>Follows the place, the turns and the growth of its dock, each as closely as it is told.</summary>
public sealed partial class MoveableAnchor : Component, IAnchor
{
    /// <summary>Whether the anchor was on when its dock was taken away.</summary>
    bool m_IsWaiting;

    public event Action<IAnchor>? OnDidApplyAnchor;

    /// <summary>The dock that the body follows. Without one the anchor is off; the next one switches it on again.</summary>
    public MoveableDock? Dock
    {
        get => TiedTo;
        set
        {
            if (value == TiedTo)
                return;
            bool isWanted = IsEnabled || m_IsWaiting;
            IsEnabled = false;
            TiedTo = value;
            m_IsWaiting = isWanted && value is null;
            IsEnabled = isWanted && value is not null;
        }
    }

    // How the body and the dock were when they were tied. The point is seen from the dock, the scales from their parents.

    public Vector2 AnchorPoint { get; set; }
    public Quaternion AnchorRotation { get; set; } = Quaternion.Identity;
    public Vector2 AnchorScale { get; set; } = Vector2.One;
    public Quaternion DockRotation { get; set; } = Quaternion.Identity;
    public Vector2 DockScale { get; set; } = Vector2.One;

    // The part of each change that the body takes over, from 0 to 1.

    [SceneData] public float PositionTracking { get; set; }
    [SceneData] public float RotationTracking { get; set; }
    [SceneData] public float ScaleTracking { get; set; }

    [Find] public partial Moveable? Moveable { get; }

    IDock? IAnchor.Dock => Dock;

    [SceneData] partial MoveableDock? TiedTo { get; set; }

    /// <summary>Ties the body to the dock as both are now.</summary>
    public void ResetAnchor()
    {
        if (Dock is not { } dock || Moveable is not { } moveable)
            return;
        AnchorPoint = dock.InverseTransformPoint(moveable.Position);
        (AnchorRotation, AnchorScale) = (moveable.Transform.Rotation, moveable.Transform.LocalScale.AsVector2());
        (DockRotation, DockScale) = (dock.Rotation, dock.Scale);
    }

    public void ApplyAnchor()
    {
        if (Dock is { } dock && Moveable is { } moveable)
        {
            PartAnchor.Follow(moveable, dock.TransformPoint(AnchorPoint), PositionTracking);
            if (RotationTracking > 0)
                moveable.Transform.Rotation = AnchorRotation * PartOf(Quaternion.Inverse(DockRotation) * dock.Rotation, RotationTracking);
            if (ScaleTracking > 0)
            {
                Vector2 growth = new(Ratio(dock.Scale.X, DockScale.X), Ratio(dock.Scale.Y, DockScale.Y));
                moveable.Transform.LocalScale = new(AnchorScale * Vector2.Lerp(Vector2.One, growth, Math.Clamp(ScaleTracking, 0, 1)), 1);
            }
        }
        OnDidApplyAnchor?.Invoke(this);
    }

    internal static Quaternion PartOf(Quaternion turn, float part) => Quaternion.Lerp(Quaternion.Identity, turn, Math.Clamp(part, 0, 1));

    protected override void Reset() => PositionTracking = 1;

    protected override void Enabled() => ResetAnchor();

    [ListensTo(nameof(TiedTo))]
    void OnDidUpdate(IDock dock) => ApplyAnchor();

    /// <summary>How many times as large a size is as it was when the body was tied. What was flat then can't have grown.</summary>
    static float Ratio(float now, float then) => then == 0 ? 1 : now / then;
}
