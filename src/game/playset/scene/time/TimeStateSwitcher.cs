using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Time;

/// <summary>Tapped, it brings its time of day.</summary>
public sealed partial class TimeStateSwitcher : GrabListener
{
    [SceneData] public TimeState TimeState { get; set; }
    [SceneData, Find] public partial Grabbable? Grabbable { get; set; }

    /// <summary>The sensor of a switcher that needn't be held: a finger that goes on from there moves the view.</summary>
    [Find] partial PassiveTouchSensor? Sensor { get; }

    protected override Grabbable? Heard => Grabbable;

    protected override void OnRelease(Grabbable grabbable, Touch touch)
    {
        if (touch.IsTap)
            OnTap();
    }

    [ListensTo(nameof(Sensor))]
    void OnTap() => TimeStateManager.Instance?.SetTime(TimeState);
}

/// <summary>Lets the switch beside it lead to the other time, whichever it is: the back of the sun is the moon.</summary>
public sealed partial class TimeStateAlternator : TimeStateListener
{
    [Find] partial TimeStateSwitcher? Switcher { get; }

    public override void TimeStateChanged(TimeState timeState) => TakeOn(timeState);
    protected override void TakeOn(TimeState timeState) => Switcher?.TimeState = timeState == TimeState.Day ? TimeState.Night : TimeState.Day;
}
