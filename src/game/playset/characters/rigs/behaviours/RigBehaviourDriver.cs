using DezoPlayset.Pieces;

namespace DezoPlayset.Rigs.Behaviours;

/// <summary>The mind of a character: does one thing at a time, and hears all that happens to the character.</summary>
public sealed partial class RigBehaviourDriver : RigPart, IRigBehaviourMessageDispatcher
{
    IRigBehaviourMessageReceiver[]? m_Receivers;
    float m_TimeBehaviourActivated;

    /// <summary>What the character does. An author sets what it begins with.</summary>
    public IRigBehaviour? Behaviour
    {
        get => Active;
        set => SetBehaviour(value, force: false);
    }

    public float TimeSinceBehaviourActivated => Clock.Now - m_TimeBehaviourActivated;

    [SceneData] partial IRigBehaviour? Active { get; set; }

    /// <summary>
    /// Lets the character do something else. With force, what is being done already begins anew. A character that is off does nothing until
    /// it comes on.
    /// </summary>
    public void SetBehaviour(IRigBehaviour? behaviour, bool force)
    {
        if (!force && behaviour == Active)
            return;
        if (IsOn)
            Active?.Deactivate();
        Active = behaviour;
        if (IsOn)
            behaviour?.Activate();
        m_TimeBehaviourActivated = Clock.Now;
    }

    /// <summary>Goes on with what somebody else is doing, whose place this character takes.</summary>
    /// <param name="behaviour">The same as the other one's.</param>
    public void TakeOver(IRigBehaviour behaviour, RigBehaviourDriver other)
    {
        if (!IsOn || other.Active is not { } theirs)
            return;
        Active?.Deactivate();
        Active = behaviour;
        behaviour.TakeOver(theirs);
        m_TimeBehaviourActivated = other.m_TimeBehaviourActivated;
    }

    public override void UpdateDriver() => Active?.UpdateBehaviour();

    public void DispatchMessage(RigBehaviourMessage message)
    {
        foreach (IRigBehaviourMessageReceiver receiver in m_Receivers ??= this.FindAllOwn<IRigBehaviourMessageReceiver>())
            receiver.OrNull()?.ReceiveMessage(message);
    }

    protected override void Enabled()
    {
        SetBehaviour(Active, force: true);
        base.Enabled();
    }

    protected override void Disabled()
    {
        base.Disabled();
        Active?.Deactivate();
    }
}
