using DezoPlayset.Core;
using DezoPlayset.Proximity;
using DezoTouch;

namespace DezoPlayset.Looking;

/// <summary>Something that characters like to look at.</summary>
public interface ILookTarget : IProximityPoint
{
    bool IsActive { get; }
}

/// <summary>Is looked at while a finger holds its object.</summary>
public sealed partial class GrabbedLookTarget : GrabListener, IGrabbable, ILookTarget
{
    [SceneData, Find] public partial Grabbable? Grabbable { get; set; }

    [FindAbove] partial LookTargetMap? Map { get; }

    public Vector2 Position => Transform.Position.AsVector2();
    public bool IsActive => Map?.Contains(this) ?? false;

    protected override Grabbable? Heard => Grabbable;

    public void Activate() => Map?.AddPoint(this);
    public void Deactivate() => Map?.RemovePoint(this);

    protected override void OnGrab(Grabbable grabbable, Touch touch) => Activate();
    protected override void OnRelease(Grabbable grabbable, Touch touch) => Deactivate();

    /// <summary>Stops being a target: what is put away while it is held isn't there to be looked at.</summary>
    protected override void Disabled() => Deactivate();
}
