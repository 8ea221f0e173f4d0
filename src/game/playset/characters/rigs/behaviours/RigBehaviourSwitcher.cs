using DezoPlayset.Pieces;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>
/// Decides what a character does when something happens. It does one of five things, each of which may be missing: it is idle,
/// it looks at something, it enjoys its food, it makes a face, or it sleeps. Its driver is the one beside it.
/// </summary>
public sealed partial class RigBehaviourSwitcher : Component, IRigBehaviourMessageReceiver
{
    Cached<ILookBehaviour> m_LookBehaviour;

    [SceneData] public partial IRigBehaviour? IdleState { get; set; }
    [SceneData] public partial IRigBehaviour? LookState { get; set; }
    [SceneData] public partial IRigBehaviour? EatReactionState { get; set; }
    [SceneData] public partial IRigBehaviour? FaceReactionState { get; set; }
    [SceneData] public partial IRigBehaviour? SleepState { get; set; }

    [Find] public partial RigBehaviourDriver? Driver { get; }

    bool IsSleeping => SleepState is { } sleep && Driver?.Behaviour == sleep;

    /// <summary>Whether the character has nothing better to do. One that sleeps hasn't, either.</summary>
    bool IsIdle => (IdleState is { } idle && Driver?.Behaviour == idle) || IsSleeping;

    public void ReceiveMessage(RigBehaviourMessage message)
    {
        switch (message)
        {
            case LookTargetFocusMessage focus when m_LookBehaviour.Get(this, static switcher => switcher.FindOwn<ILookBehaviour>()) is { } look:
                look.Target = focus.Target;
                SwitchTo(LookState);
                break;
            case LookTargetDefocusMessage or TimeoutMessage:
                GoIdle();
                break;
            case TriggerEatReactionMessage when EatReactionState is { } eat:
                SwitchTo(eat);
                break;
            case TriggerEatReactionMessage:
                GoIdle();
                break;
            case TriggerFaceReactionMessage reaction when IsIdle && FaceReactionState is { } face:
                SwitchTo(face);
                reaction.Success = true;
                break;
            case TriggerSleepMessage { IsSleep: true } when SleepState is { } sleep:
                SwitchTo(sleep);
                break;
            case TriggerSleepMessage { IsSleep: false } when IsSleeping:
                GoIdle();
                break;
        }
    }

    void GoIdle()
    {
        if (IdleState is { } idle)
            SwitchTo(idle);
    }

    void SwitchTo(IRigBehaviour? state) => Driver?.SetBehaviour(state, force: false);
}

/// <summary>Lets a character's body answer without interrupting what the character does.</summary>
public sealed partial class BodyReactionActivator : Component, IRigBehaviourMessageReceiver
{
    /// <summary>The answer of the body. It is only begun here; what it does later, it does as a part of whatever else steps it.</summary>
    [SceneData] public partial IRigBehaviour? BodyReaction { get; set; }

    public void ReceiveMessage(RigBehaviourMessage message)
    {
        if (message is TriggerBodyReactionMessage)
            BodyReaction?.Activate();
    }
}
