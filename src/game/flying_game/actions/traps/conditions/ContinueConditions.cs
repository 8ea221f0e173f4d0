using DezoTouch;

namespace Quillory.Actions.Traps.Conditions;

/// <summary>Decides when a trap that is done is ready again.</summary>
public abstract class ContinueCondition : Condition
{
    /// <summary>Whether the condition takes the flyer on to the next place, so that the flyer may stay inside until then.</summary>
    public virtual bool LeadsOn => false;

    public override bool Apply(TrapController trap)
    {
        if (trap.State != TrapState.Done || !IsOver(trap))
            return false;
        trap.Idle();
        return true;
    }

    private protected abstract bool IsOver(TrapController trap);

    private protected static bool IsOutOfSight(TrapController trap) => trap.Loader is { IsVisible: false };
    private protected bool IsOnScreen(TrapController trap) => IsOnScreen(trap.Flow, trap.CameraController?.Camera);
}

public sealed class IdleWhenAllElementsNotTriggeredCondition : ContinueCondition
{
    private protected override bool IsOver(TrapController trap) => trap.Flow is not { IsTriggered: true } || trap.IsCalledBackTo(trap.Flow);
}

public sealed class IdleWhenCurrentElementNotTriggeredCondition : ContinueCondition
{
    private protected override bool IsOver(TrapController trap) => IsOutOfSight(trap) || trap.Flow?.Current is not { IsTriggered: true } || trap.IsCalledBackTo(trap.Flow);
}

public sealed class IdleWhenCurrentElementNotVisibleCondition : ContinueCondition
{
    private protected override bool IsOver(TrapController trap) => IsOutOfSight(trap) || trap.Flow?.Current is null || !IsOnScreen(trap);
}

/// <summary>
/// For a trap with several places that the flyer goes through without coming out: whenever one is done, the child's next touch, wherever
/// it is, leads on. So does a finger that has come since the flyer was called, and an earlier one that pulls. After the last place the trap is
/// ready again.
/// </summary>
public abstract partial class LastElementCondition : ContinueCondition, IUnboundSingleTouchObserver
{
    /// <summary>How fast a finger has to pull, in inches a second: one that only waits is never quite still.</summary>
    const float PullSpeed = 0.5f;

    /// <summary>Whether the animation "Done" of a place plays to its end before the flyer goes on.</summary>
    [SceneData] internal bool m_WaitUntilDoneStopped;

    bool m_ShouldAdvanceFlow;

    /// <summary>The finger that leads on.</summary>
    Touch? m_Touch;

    [FindAbove] internal partial TrapController? Trap { get; set; }

    public bool IsWaitingUntilDoneStopped => m_WaitUntilDoneStopped && m_ShouldAdvanceFlow;
    public override bool LeadsOn => true;

    public override bool Apply(TrapController trap)
    {
        if (trap is not { State: TrapState.Done, Flow: { } flow })
            return false;
        Trap ??= trap;
        if (flow.Next is not { } next)
            return base.Apply(trap);
        if (!trap.HoldsPlayer)
        {
            // The flyer was pulled out on the way, so there is nobody to take on. The next time it begins anew.
            m_ShouldAdvanceFlow = false;
            if (!base.Apply(trap))
                return false;
            flow.Rewind();
            return true;
        }
        if (!next.IsSettled || (flow.Current is not null && !m_ShouldAdvanceFlow) || (m_WaitUntilDoneStopped && flow.Current?.DoneAnimator is { IsPlaying: true }))
            return false;
        m_ShouldAdvanceFlow = false;
        flow.Advance();
        trap.Trap();
        if (m_Touch is { } touch && Array.Find(trap.ReleaseConditions, static exit => exit is { IsOn: true }) is { } exit)
            exit.Await(touch, from: this);
        m_Touch = null;
        return true;
    }

    public bool OnTouchBegan(Touch touch)
    {
        if (Trap is not { State: TrapState.Done, HoldsPlayer: true, Flow.Next.IsSettled: true })
            return false;
        Trap.PlayerController?.NoteLeader(touch);
        m_ShouldAdvanceFlow = true;
        m_Touch ??= touch;
        return true;
    }

    /// <summary>Gives back a finger that is still here when the flyer has gone on: others may want it.</summary>
    public void OnTouchMoved(Touch touch)
    {
        if (Trap is { State: TrapState.Done, HoldsPlayer: true })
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

    /// <summary>Whoever has come since the flyer was called wants it, and needn't pull.</summary>
    public bool OnUnboundTouchMoved(Touch touch) =>
        (Trap?.PlayerController?.IsNew(touch) == true || touch.Velocity.Length() > PullSpeed * DeviceProfile.Current.Screen.Dpi) && OnTouchBegan(touch);

    public bool OnUnboundTouchEnded(Touch touch) => false;
    public bool OnUnboundTouchCancelled(Touch touch) => false;

    protected override void Enabled() => TouchDispatcher.Instance?.Add(this, priority: 1);

    protected override void Disabled()
    {
        m_Touch = null;
        TouchDispatcher.Instance?.Remove(this);
    }
}

public sealed class IdleWhenLastElementNotTriggeredCondition : LastElementCondition
{
    private protected override bool IsOver(TrapController trap) => trap.Flow?.Current is not { IsTriggered: true } || trap.IsCalledBackTo(trap.Flow);
}

public sealed class IdleWhenLastElementNotVisibleCondition : LastElementCondition
{
    private protected override bool IsOver(TrapController trap) => !IsOnScreen(trap);
}
