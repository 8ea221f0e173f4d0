using System.Collections;
using DezoPlayset.Rigs.Behaviours;

namespace DezoPlayset.Time;

/// <summary>Sends a character to sleep at night, and wakes it in the morning; or the other way round.</summary>
public sealed partial class TimeStateSleeper : TimeStateListener
{
    [SceneData, FindBelow] public partial IRigBehaviourMessageDispatcher? MessageDispatcher { get; set; }

    [SceneData] public TimeState SleepTime { get; set; } = TimeState.Night;

    public override void TimeStateChanged(TimeState timeState) => MessageDispatcher?.DispatchMessage(new TriggerSleepMessage(timeState == SleepTime));

    protected override void TakeOn(TimeState timeState)
    {
        if (timeState == SleepTime)
            StartRoutine(FallAsleep());
    }

    /// <summary>Sends the character to sleep once all of it has come on stage, if it is still time.</summary>
    IEnumerator FallAsleep()
    {
        yield return null;
        if (TimeStateManager.Instance is { } manager)
            TimeStateChanged(manager.TimeState);
    }
}
