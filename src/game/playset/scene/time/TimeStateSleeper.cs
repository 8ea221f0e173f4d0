using System.Collections;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;

namespace DezoPlayset.Time;

/// <summary>Sends a character to sleep at night, and wakes it in the morning; or the other way round.</summary>
public sealed partial class TimeStateSleeper : TimeStateListener
{
    /// <summary>The mind that is told: the character's own unless another is set, and never that of somebody on its head.</summary>
    [SceneData] public partial IRigBehaviourMessageDispatcher? MessageDispatcher { get; set; }

    [SceneData] public TimeState SleepTime { get; set; } = TimeState.Night;

    public override void TimeStateChanged(TimeState timeState)
    {
        IRigBehaviourMessageDispatcher? mind = MessageDispatcher ?? this.FindOwn<IRigBehaviourMessageDispatcher>();
        bool isBedtime = timeState == SleepTime;
        // Whoever is just yawning isn't asleep yet, and would sleep on after the others have woken up.
        mind?.DispatchMessage(!isBedtime && IsDozingOff(mind) ? new TimeoutMessage() : new TriggerSleepMessage(isBedtime));
    }

    protected override void TakeOn(TimeState timeState)
    {
        if (timeState == SleepTime)
            StartRoutine(FallAsleep());
    }

    bool IsDozingOff(IRigBehaviourMessageDispatcher mind) =>
        mind is RigBehaviourDriver { Behaviour: Component doing } && doing.Find<SetBehaviourAfterDelay>()?.Behaviour is { } next
        && next == this.FindOwn<RigBehaviourSwitcher>()?.SleepState;

    /// <summary>Sends the character to sleep once all of it has come on stage, if it is still time.</summary>
    IEnumerator FallAsleep()
    {
        yield return null;
        if (TimeStateManager.Instance is { } manager)
            TimeStateChanged(manager.TimeState);
    }
}
