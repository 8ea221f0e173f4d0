using DezoPlayset.Core;
using DezoPlayset.Rigs;

namespace DezoPlayset.Effects.Bendy;

/// <summary>Knows where the points of a bendy mesh have come to, as its shader does. It belongs on the object of the mesh.</summary>
public sealed partial class BendyDock : Component
{
    /// <summary>The distance between the two points of the straight mesh from which its direction is told, in its own units.</summary>
    const float Ahead = 0.01f;

    public event Action<BendyDock>? OnDidUpdate;

    [Find] public partial BendyMesh? BendyMesh { get; }

    public void UpdateDock() => OnDidUpdate?.Invoke(this);

    /// <summary>How the bend turns what lies there on the straight mesh.</summary>
    public Quaternion GetRotationAt(Vector2 localPoint) => Angles.ToRotation(0, 0, AngleAt(localPoint));

    public Quaternion GetInverseRotationAt(Vector2 localPoint) => Angles.ToRotation(0, 0, -AngleAt(localPoint));

    /// <summary>Turns a point of the straight mesh into the place in the scene where it is seen.</summary>
    public Vector2 TransformPoint(Vector2 localPoint) =>
        Transform.ToScenePoint(Vector3.Transform(localPoint.AsVector3(), GetRotationAt(localPoint))).AsVector2();

    /// <summary>
    /// Turns a place in the scene into a point of the straight mesh, or nearly so: the height at which the point is seen is taken for its
    /// height there.
    /// </summary>
    public Vector2 InverseTransformPoint(Vector2 point)
    {
        Vector2 bent = Transform.ToLocalPoint(point.AsVector3()).AsVector2();
        return Vector3.Transform(bent.AsVector3(), GetInverseRotationAt(bent)).AsVector2();
    }

    /// <summary>How a line from the origin to that point has been turned where it ends, in the scene.</summary>
    internal Quaternion GetHeadingAt(Vector2 localPoint)
    {
        if (localPoint == Vector2.Zero)
            return Quaternion.Identity;
        Vector2 heading = TransformPoint(localPoint + Ahead * Vector2.Normalize(localPoint)) - TransformPoint(localPoint);
        return Angles.Between(localPoint.AsVector3(), heading.AsVector3());
    }

    float AngleAt(Vector2 localPoint) => localPoint.Y * (BendyMesh?.BendAmount ?? 0);
}

/// <summary>Keeps the body on its object at the place of a bendy mesh where it was tied.</summary>
public sealed partial class BendyAnchor : Component, IMoveable
{
    public event Action<BendyAnchor>? OnDidApplyAnchor;

    [SceneData] public partial BendyDock? Dock { get; set; }

    // The part of the dock's turn and size that the body takes over, from 0 to 1.

    [SceneData] public float RotationTracking { get; set; }
    [SceneData] public float ScaleTracking { get; set; }

    /// <summary>The point to which the body is tied, on the straight mesh.</summary>
    public Vector2 AnchorPoint { get; set; }

    public Quaternion AnchorRotation { get; set; } = Quaternion.Identity;
    public Vector3 AnchorScale { get; set; } = Vector3.One;

    [Find] public partial Moveable? Moveable { get; }

    public Vector2 Position => Moveable?.Position ?? Transform.Position.AsVector2();

    /// <summary>Ties the body to the dock as both are now.</summary>
    public void RefreshAnchorPoint()
    {
        if (Dock is { } dock)
        {
            AnchorPoint = dock.InverseTransformPoint(Position);
            AnchorRotation = Transform.Rotation;
            AnchorScale = Transform.LocalScale;
        }
    }

    public void ApplyAnchor()
    {
        if (Dock is { } dock)
        {
            PartAnchor.Follow(Moveable, dock.TransformPoint(AnchorPoint), 1);
            if (RotationTracking > 0)
                Transform.Rotation = AnchorRotation * MoveableAnchor.PartOf(dock.GetHeadingAt(AnchorPoint), RotationTracking);
            if (ScaleTracking > 0)
                Transform.LocalScale = Vector3.Lerp(AnchorScale, dock.Transform.LocalScale, Math.Clamp(ScaleTracking, 0, 1));
        }
        OnDidApplyAnchor?.Invoke(this);
    }

    protected override void Enabled() => RefreshAnchorPoint();

    [ListensTo(nameof(Dock))]
    void OnDidUpdate(BendyDock dock) => ApplyAnchor();
}
