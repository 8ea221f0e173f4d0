using System.Collections;
using Quillory.Actions.Traps.Conditions;
using Quillory.Flows;

namespace Quillory.Actions.Traps;

public enum TrapLoaderMode { LoadNextFlowElement, LoadCurrentFlowElement }

/// <summary>Loads the idle animation of a trap, and then what the flyer will see in it next.</summary>
public sealed class TrapLoader : ActionLoader
{
    TrapController? m_Trap;
    Flow? m_Flow;
    TrapLoaderMode m_Mode;

    private protected override bool IsInUse => m_Trap is { HoldsPlayer: true };

    public override IEnumerator Load()
    {
        yield return null;
        if (m_Trap is not { } trap || m_Flow is not { } flow)
            yield break;
        if (trap.IdleAnimator is { IsLoaded: false } idle)
            yield return idle.Load();
        if (trap.State == TrapState.Idle)
            trap.Idle();
        if (flow is ConcurrentFlow || flow.Find<IdleWhenLastElementNotTriggeredCondition>() is not null)
        {
            foreach (FlowElement element in flow.Elements)
            {
                if (!element.IsLoaded)
                    yield return element.Load();
            }
            yield break;
        }
        while (IsVisible || IsInUse)
        {
            FlowElement? wanted = m_Mode == TrapLoaderMode.LoadCurrentFlowElement ? flow.Current : flow.Next;
            yield return wanted is { IsSettled: false } ? wanted.Load() : null;
        }
    }

    public override void Unload()
    {
        if (m_Trap is not { } trap)
            return;
        trap.IdleAnimator?.Unload();
        if (trap.State == TrapState.Idle)
            trap.Idle();
        foreach (FlowElement element in m_Flow?.Elements ?? [])
            element.Unload();
    }

    protected override void Wake()
    {
        m_Trap = FindAbove<TrapController>();
        m_Flow = m_Trap?.FindBelow<Flow>();
        m_Mode = m_Flow?.FindBelow<SnapToCurrentElementCondition>() is null ? TrapLoaderMode.LoadNextFlowElement : TrapLoaderMode.LoadCurrentFlowElement;
    }
}
