using DezoTouch;

namespace DezoPlayset.Core;

/// <summary>
/// Knows which finger holds an object, and where on the object it took hold. Holding moves nothing by itself: a
/// <see cref="Dragger"/> does that.
/// </summary>
public sealed class Grabbable : Component
{
    public event Action<Grabbable, Touch>? OnGrab;
    public event Action<Grabbable, Touch>? OnRelease;

    /// <summary>The camera through which the touch is seen; none while nobody holds the object.</summary>
    public Camera? Camera { get; private set; }

    public Touch? Touch { get; private set; }

    /// <summary>The way from the object to where it is held, seen from the object: the hold turns and grows with it.</summary>
    public Vector2 LocalGrabOffset { get; set; }

    /// <summary>The way from the object to where it is held, seen from the scene.</summary>
    public Vector2 GrabOffset
    {
        get => Transform.ToSceneVector(LocalGrabOffset.AsVector3()).AsVector2();
        set => LocalGrabOffset = Transform.ToLocalVector(value.AsVector3()).AsVector2();
    }

    public bool IsGrabbed => Camera.Exists() && Touch is not null;

    public Vector2 Position => Transform.Position.AsVector2();

    /// <summary>Where the finger is in the scene; the object's own place while nobody holds it.</summary>
    public Vector2 TouchPosition => Camera.Exists() && Touch is not null
        ? Camera.ScreenToScene(Touch.Position.AsVector3()).AsVector2()
        : Position;

    /// <summary>Lets a finger take hold of the object, also from another finger that holds it.</summary>
    public void Grab(Camera? camera, Touch? touch)
    {
        if (!IsOn)
            return;
        (Camera, Touch) = (camera, touch);
        GrabOffset = TouchPosition - Position;
        if (touch is not null)
            OnGrab?.Invoke(this, touch);
    }

    /// <summary>Lets go of the object, if this is the finger that holds it.</summary>
    public void Release(Touch? touch)
    {
        if (!IsGrabbed || touch != Touch)
            return;
        (Camera, Touch) = (null, null);
        LocalGrabOffset = Vector2.Zero;
        OnRelease?.Invoke(this, touch!);
    }

    protected override void Disabled() => Release(Touch);
}

public static class GrabbableUtil
{
    public static Grabbable? GetGrabbable(object? item) => (item.OrNull() as IGrabbable)?.Grabbable.OrNull();
    public static bool IsGrabbed(object? item) => GetGrabbable(item)?.IsGrabbed ?? false;

    public static void AddGrabAction(object? item, Action<Grabbable, Touch> action) => GetGrabbable(item)?.OnGrab += action;
    public static void RemoveGrabAction(object? item, Action<Grabbable, Touch> action) => GetGrabbable(item)?.OnGrab -= action;
    public static void AddReleaseAction(object? item, Action<Grabbable, Touch> action) => GetGrabbable(item)?.OnRelease += action;
    public static void RemoveReleaseAction(object? item, Action<Grabbable, Touch> action) => GetGrabbable(item)?.OnRelease -= action;
}
