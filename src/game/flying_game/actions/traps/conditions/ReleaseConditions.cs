using DezoTouch;
using Quillory.Players;

namespace Quillory.Actions.Traps.Conditions;

/// <summary>
/// Decides when a trap lets go: at the exit picture, at the end at the latest, or earlier when a finger waits at the way out. The flyer
/// follows that finger then.
/// </summary>
public abstract partial class ReleaseCondition : Condition, IUnboundSingleTouchObserver
{
    /// <summary>How near to the way out a finger has to be, as a multiple of the radius of the flyer's body.</summary>
    const float Reach = 1.5f;

    /// <summary>The finger for which the flyer comes out.</summary>
    Touch? m_Touch;

    [FindAbove] internal partial TrapController? TrapController { get; }

    PlayerController? Player => TrapController?.PlayerController;

    public override bool Apply(TrapController trap)
    {
        if (trap is not { State: TrapState.Trapped, Flow.Current: { } place })
            return false;
        int frame = place.HitAnimator?.CurrentFrame ?? 0;
        if (m_Touch is { } finger && place.EarlyExitFrame > 0 && frame >= place.EarlyExitFrame)
            trap.ReleaseTo(finger);
        // An exit behind the last picture is the end, too.
        else if (frame == place.ExitFrame || trap.HasHitEnded)
            trap.Release();
        else
            return false;
        // From now on the flyer itself hears of the finger: whoever passed that on could go meanwhile, or take another one.
        if (m_Touch is { } touch && trap.PlayerController is { IsOn: true } player && player.OnTouchBegan(touch))
            TouchDispatcher.Instance?.HandOver(this, touch, to: player);
        m_Touch = null;
        return true;
    }

    /// <summary>Lets the flyer come out for the finger that has led it on, which needn't be at the way out. It comes before any other.</summary>
    internal void Await(Touch touch, ISingleTouchObserver from)
    {
        m_Touch = touch;
        TouchDispatcher.Instance?.HandOver(from, touch, to: this);
    }

    public bool OnTouchBegan(Touch touch)
    {
        if (m_Touch is not null || TrapController is not { State: TrapState.Trapped } || Player is not { State: PlayerState.Trapped } || !HitTest(touch))
            return false;
        m_Touch = touch;
        return true;
    }

    /// <summary>Gives back a finger for which nobody comes out any more: others may want it.</summary>
    public void OnTouchMoved(Touch touch)
    {
        if (touch == m_Touch && TrapController is { State: TrapState.Trapped })
            return;
        OnTouchEnded(touch);
        TouchDispatcher.Instance?.GiveBack(this, touch);
    }

    public void OnTouchEnded(Touch touch)
    {
        if (touch == m_Touch)
            m_Touch = null;
    }

    public void OnTouchCancelled(Touch touch) => OnTouchEnded(touch);

    public bool OnUnboundTouchBegan(Touch touch) => false;

    /// <summary>Lets a finger that comes to the way out only later catch the flyer, too.</summary>
    public bool OnUnboundTouchMoved(Touch touch) => OnTouchBegan(touch);

    public bool OnUnboundTouchEnded(Touch touch) => false;
    public bool OnUnboundTouchCancelled(Touch touch) => false;

    /// <summary>Whether the finger is where the flyer can come out.</summary>
    public bool HitTest(Touch touch)
    {
        if (TrapController is not { Flow.Current.PlayerBlocking: { } blocking, CameraController.Camera: { } camera } || Player?.Find<CapsuleCollider>() is not { } body)
            return false;
        Vector3 finger = camera.ScreenToScene(new(touch.Position, -camera.Transform.Position.Z));
        return Vector2.Distance(finger.AsVector2(), blocking.OutPosition.AsVector2()) < Reach * body.Radius;
    }

    protected override void Enabled() => TouchDispatcher.Instance?.Add(this, priority: -1);

    protected override void Disabled()
    {
        m_Touch = null;
        TouchDispatcher.Instance?.Remove(this);
    }
}

public sealed class ReleaseOnEveryElementCondition : ReleaseCondition;

/// <summary>Lets the flyer out only at the last place. At all others it waits inside until the child sends it on.</summary>
public sealed class ReleaseOnLastElementCondition : ReleaseCondition
{
    public override bool Apply(TrapController trap) => trap.Flow?.Next is null && base.Apply(trap);
}
