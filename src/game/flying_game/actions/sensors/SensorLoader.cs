using System.Collections;
using Quillory.Flows;

namespace Quillory.Actions.Sensors;

/// <summary>Loads the animations of a sensor: how it appears and rests, then its next reaction, then all others.</summary>
public sealed class SensorLoader : ActionLoader
{
    SensorController? m_Sensor;
    Flow? m_Flow;

    public override IEnumerator Load()
    {
        yield return null;
        if (m_Sensor is not { } sensor || m_Flow is not { } flow)
            yield break;
        if (sensor.AppearAnimator is { IsLoaded: false } appear)
            yield return appear.Load();
        if (sensor is { State: SensorState.Appear, AppearAnimator.IsLoaded: false })
            sensor.Idle();
        if (sensor.IdleAnimator is { IsLoaded: false } idle)
            yield return idle.Load();
        if (flow.Next is { IsLoaded: false } next)
            yield return next.Load();
        foreach (FlowElement element in flow.Elements)
        {
            if (!element.IsLoaded)
                yield return element.Load();
        }
    }

    public override void Unload()
    {
        m_Sensor?.IdleAnimator?.Unload();
        m_Sensor?.Idle();
        foreach (FlowElement element in m_Flow?.Elements ?? [])
            element.Unload();
    }

    protected override void Wake()
    {
        m_Sensor = FindAbove<SensorController>();
        m_Flow = m_Sensor?.FindBelow<Flow>();
    }
}
