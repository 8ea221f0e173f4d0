using DezoPlayset.Bezier;
using DezoPlayset.Core;

namespace DezoPlayset.Rigs;

/// <summary>Lets others sit anywhere on a curve. It belongs on the object of the curve, in whose space the points lie.</summary>
public sealed partial class BezierDock : Component
{
    public event Action<BezierDock>? OnDidUpdate;

    [SceneData] public partial BezierRenderer? BezierRenderer { get; set; }

    public Vector2 Position => Transform.Position.AsVector2();

    /// <summary>The point so far along the curve, from 0 to 1, in the space of the curve.</summary>
    public Vector2 GetBezierPoint(float progress) => BezierRenderer?.PointAt(progress).AsVector2() ?? default;

    public void UpdateDock() => OnDidUpdate?.Invoke(this);
}

/// <summary>Keeps the body on its object at a place of a curve, and turns it as the curve turns there.</summary>
public sealed partial class BezierAnchor : Component, IMoveable
{
    public event Action<BezierAnchor>? OnDidApplyAnchor;

    [SceneData] public partial BezierDock? Dock { get; set; }

    /// <summary>Where on the curve the body is, from 0 at the start to 1 at the end.</summary>
    [SceneData] public float CurveProgress { get; set; }

    /// <summary>Whether the curve is taken to go to the left: where it is level, its steepness then counts as 180 degrees instead of 0.</summary>
    [SceneData] public bool InvertedRotation { get; set; }

    /// <summary>The part of the curve's steepness by which the body is turned. The sign says to which side, whichever way the curve leans.</summary>
    [SceneData] public float RotationAmount { get; set; }

    /// <summary>A place that somebody wants to keep with the anchor; the curve alone decides where the body is.</summary>
    public Vector2 AnchorPoint { get; set; }

    [Find] public partial Moveable? Moveable { get; }
    [Find] public partial Rotatable? Rotatable { get; }

    public void ApplyAnchor()
    {
        if (Dock is { } dock)
        {
            PartAnchor.Follow(Moveable, dock.Transform.ToScenePoint(dock.GetBezierPoint(CurveProgress).AsVector3()).AsVector2(), 1);
            if (dock.BezierRenderer is { } curve)
                Rotatable?.GlobalDegrees = AngleOn(curve.TangentAt(CurveProgress));
        }
        OnDidApplyAnchor?.Invoke(this);
    }

    [ListensTo(nameof(Dock))]
    void OnDidUpdate(BezierDock dock) => ApplyAnchor();

    float AngleOn(Vector3 tangent)
    {
        float across = Math.Abs(tangent.X) * (InvertedRotation ? -1 : 1);
        return Math.Abs(MathF.Atan2(tangent.Y, across)) * Angles.ToDegrees * RotationAmount;
    }
}

/// <summary>Draws the tube where its points are now, and then moves what sits on it.</summary>
public sealed partial class BezierDriver : RigPart
{
    [SceneData] public partial BezierDock? BezierDock { get; set; }
    [SceneData] public partial BezierRenderer? BezierRenderer { get; set; }

    public override void UpdateDriver()
    {
        BezierRenderer?.ManualUpdate();
        BezierDock?.UpdateDock();
    }
}
