using Quillory.Flows;

namespace Quillory.Actions.Traps.Conditions;

/// <summary>Decides when and where a trap catches.</summary>
public abstract class SnapCondition : Condition
{
    public sealed override bool Apply(TrapController trap)
    {
        if (trap is not { State: TrapState.Idle, Flow: { } flow, PlayerController.IsAllowedToSnap: true } || !GoToPlace(trap, flow))
            return false;
        trap.Snap();
        return true;
    }

    /// <summary>Makes the place where the flyer or a finger is the current one. Returns false when they are at none.</summary>
    private protected abstract bool GoToPlace(TrapController trap, Flow flow);
}

/// <summary>For an action that is open everywhere, such as a slide.</summary>
public sealed class SnapToAnyElementCondition : SnapCondition
{
    private protected override bool GoToPlace(TrapController trap, Flow flow)
    {
        // Where two places meet, the later one is the nearer: whoever has come down so far needn't go up again.
        for (int i = flow.Elements.Count - 1; i >= 0; i--)
        {
            if (trap.Catches(flow.Elements[i]))
                return flow.Seek(flow.Elements[i]);
        }
        return false;
    }
}

public sealed class SnapToCurrentElementCondition : SnapCondition
{
    private protected override bool GoToPlace(TrapController trap, Flow flow) => trap.Catches(flow.Current);
}

public sealed class SnapToNextElementCondition : SnapCondition
{
    private protected override bool GoToPlace(TrapController trap, Flow flow) => trap.Catches(flow.Next) && flow.Advance();
}
