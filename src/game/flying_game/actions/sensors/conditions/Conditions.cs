namespace Quillory.Actions.Sensors.Conditions;

/// <summary>Tests a sensor and, when the test holds, moves it on.</summary>
public abstract class Condition : ActionCondition<SensorController>;

/// <summary>Decides when a sensor reacts.</summary>
public abstract class HitCondition : Condition
{
    private protected static bool HitNext(SensorController sensor)
    {
        if (sensor.Flow is not { Next: { IsTriggered: true, IsLoaded: true } } flow)
            return false;
        flow.Advance();
        sensor.Hit();
        return true;
    }
}

public sealed class HitNextElementCondition : HitCondition
{
    public override bool Apply(SensorController sensor) => sensor.State == SensorState.Idle && HitNext(sensor);
}

/// <summary>Has a sensor begin at its first place whenever it reacts.</summary>
public sealed class RewindToFirstElementCondition : HitCondition
{
    public override bool Apply(SensorController sensor)
    {
        if (sensor.State != SensorState.Idle)
            return false;
        sensor.Flow?.Rewind();
        return HitNext(sensor);
    }
}

/// <summary>Decides when a sensor is ready again.</summary>
public abstract class ContinueCondition : Condition
{
    public sealed override bool Apply(SensorController sensor)
    {
        if (sensor.State != SensorState.Done || !IsOver(sensor))
            return false;
        sensor.Idle();
        return true;
    }

    private protected abstract bool IsOver(SensorController sensor);
}

public sealed class IdleWhenAllElementsNotTriggeredCondition : ContinueCondition
{
    private protected override bool IsOver(SensorController sensor) => sensor.Flow is not { IsTriggered: true };
}

public sealed class IdleWhenCurrentElementNotVisibleCondition : ContinueCondition
{
    private protected override bool IsOver(SensorController sensor) => sensor.Flow?.Current is null || !IsOnScreen(sensor, sensor.CameraController?.Camera);
}
