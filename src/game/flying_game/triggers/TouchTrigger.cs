using DezoTouch;
using Quillory.Actions.Hints;

namespace Quillory.Triggers;

/// <summary>
/// Notices a finger on the box or the ball below it, and on its <see cref="Drawing"/>. It is asked before the flyer, and holds only what its
/// delegate takes. A finger that pulls wants to steer: from then on it is free for the flyer.
/// </summary>
public sealed partial class TouchTrigger : Component, ISingleTouchObserver
{
    /// <summary>How far beside a drawing a finger may touch it, in metres.</summary>
    const float Fingertip = 0.12f;

    /// <summary>How long the slow tap of a small child takes at most, in seconds.</summary>
    internal const float HeldSeconds = 0.7f;

    static readonly Vector3[] s_Fingertip = [default, new(-Fingertip, 0, 0), new(Fingertip, 0, 0), new(0, -Fingertip, 0), new(0, Fingertip, 0)];

    readonly List<MeshRenderer> m_Parts = [];

    [SceneData] internal int _priority;
    [SceneData] internal bool _swallowsTouches = true;

    public int Priority { get => _priority; set => _priority = value; }

    /// <summary>Whether a touch that the trigger holds is offered to nobody else.</summary>
    public bool SwallowTouches { get => _swallowsTouches; set => _swallowsTouches = value; }

    /// <summary>
    /// The object with all that is drawn of the thing. A finger anywhere on that means the trigger, too, unless the flyer is there: then it
    /// means the flyer.
    /// </summary>
    [SceneData] public partial Transform? Drawing { get; set; }

    public ITouchTriggerDelegate? Delegate { get => field.OrNull(); set; }

    public Touch? Touch { get; private set; }
    public bool IsTouching => Touch is not null;

    [FindAbove] internal partial GameController? GameController { get; }
    [FindBelow] internal partial BoxCollider? Box { get; }
    [FindBelow] internal partial SphereCollider? Sphere { get; }

    public static bool IsPlayer(Collider collider) => PlayerTrigger.IsPlayer(collider);

    public bool OnTouchBegan(Touch touch)
    {
        if (IsTouching || !HitTest(touch) && !IsOnDrawing(touch) || Delegate?.OnTouchBegan(this, touch) != true)
            return false;
        Touch = touch;
        return true;
    }

    public void OnTouchMoved(Touch touch)
    {
        if (touch != Touch)
            return;
        Delegate?.OnTouchMoved(this, touch);
        if (touch.IsPull)
            GiveBack(touch);
    }

    /// <summary>
    /// Lets go of a finger that rests on somebody who has answered it and does nothing more: whoever holds it there wants the flyer to come. So
    /// does whoever taps on and on at one place, and has only met him there.
    /// </summary>
    public void GiveBackHeld(Touch touch)
    {
        if (touch.Duration >= HeldSeconds || GameController?.PlayerController?.IsLedOnBy(touch) == true)
            GiveBack(touch);
    }

    public void OnTouchEnded(Touch touch)
    {
        if (touch != Touch)
            return;
        Touch = null;
        Delegate?.OnTouchEnded(this, touch);
    }

    public void OnTouchCancelled(Touch touch)
    {
        if (touch != Touch)
            return;
        Touch = null;
        Delegate?.OnTouchCancelled(this, touch);
    }

    public bool HitTest(Touch touch)
    {
        Camera? camera = GameController?.CameraController?.Camera;
        return Game.HitTest(Box, camera, touch.Position.X, touch.Position.Y) || Game.HitTest(Sphere, camera, touch.Position.X, touch.Position.Y);
    }

    /// <summary>Whether something of the <see cref="Drawing"/> is seen at a point of the screen.</summary>
    public bool IsDrawnAt(Vector2 place)
    {
        if (Drawing is not { } drawing || GameController?.CameraController?.Camera is not { } camera)
            return false;
        Ray ray = camera.ScreenToRay(place);
        m_Parts.Clear();
        drawing.FindAllBelow(m_Parts);
        foreach (MeshRenderer part in m_Parts)
        {
            foreach (Vector3 side in s_Fingertip)
            {
                if (part.IsOn && part.SharedMaterial is not null && Shows(part, ray with { Origin = ray.Origin + side }, camera.Far))
                    return true;
            }
        }
        return false;
    }

    bool IsOnDrawing(Touch touch) => IsDrawnAt(touch.Position) && GameController?.PlayerController?.IsUnder(touch) != true;

    static bool Shows(MeshRenderer part, in Ray ray, float reach)
    {
        Bounds box = part.Bounds;
        Vector3 at = ray.At((box.Center.Z - ray.Origin.Z) / ray.Direction.Z);
        // The middle of a hint is often empty, and just there a child touches it.
        return at.X >= box.Min.X && at.X <= box.Max.X && at.Y >= box.Min.Y && at.Y <= box.Max.Y
            && (part.Find<HintShape>() is not null || part.Find<MeshFilter>()?.SharedMesh is { } mesh && mesh.IsHitBy(ray, part.Transform.LocalToScene, reach, out _));
    }

    void GiveBack(Touch touch)
    {
        if (touch != Touch)
            return;
        OnTouchEnded(touch);
        TouchDispatcher.Instance?.GiveBack(this, touch);
    }

    protected override void Enabled() => TouchDispatcher.Instance?.Add(this, Priority, SwallowTouches);

    protected override void Disabled()
    {
        // Nobody would tell it any more that the finger is gone.
        Touch = null;
        TouchDispatcher.Instance?.Remove(this);
    }
}
