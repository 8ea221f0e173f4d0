using DezoPlayset.Eating;
using DezoPlayset.Looking;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>
/// Tells a character that something has happened which may change what it does. Messages arrive inside the call that sends them. What is
/// sent again and again, and carries no answer, can be the same object each time.
/// </summary>
public abstract class RigBehaviourMessage
{
    protected RigBehaviourMessage() { }

    /// <summary>Sends a message to the character to which the sender belongs; lost when it belongs to none.</summary>
    public static void Dispatch(IRigBehaviour sender, RigBehaviourMessage message) =>
        (sender.OrNull() as Component)?.FindAbove<IRigBehaviourMessageDispatcher>()?.DispatchMessage(message);
}

/// <summary>There is something to look at.</summary>
public sealed class LookTargetFocusMessage(ILookTarget? target) : RigBehaviourMessage
{
    public ILookTarget? Target { get; } = target;
    public bool IsEdible => IsTargetEdible(Target);

    public static bool IsTargetEdible(ILookTarget? target) => (target.OrNull() as Component)?.FindAbove<IEdible>() is { IsEdible: true };
}

/// <summary>There is nothing to look at any more.</summary>
public sealed class LookTargetDefocusMessage : RigBehaviourMessage;

/// <summary>What was to last for a while has lasted long enough.</summary>
public sealed class TimeoutMessage : RigBehaviourMessage;

public sealed class TriggerBodyReactionMessage : RigBehaviourMessage;

public sealed class TriggerEatReactionMessage(IEdible? edible) : RigBehaviourMessage
{
    public IEdible? Edible { get; } = edible;
}

public sealed class TriggerFaceReactionMessage : RigBehaviourMessage
{
    /// <summary>Whether somebody has taken the message on. It stays false when the character has better things to do.</summary>
    public bool Success { get; set; }
}

public sealed class TriggerSleepMessage(bool isSleep) : RigBehaviourMessage
{
    /// <summary>Whether the character is to fall asleep; false wakes it.</summary>
    public bool IsSleep { get; } = isSleep;
}

public sealed class BehaviourCompleteMessage(IRigBehaviour behaviour) : RigBehaviourMessage
{
    public IRigBehaviour Behaviour { get; } = behaviour;
}
