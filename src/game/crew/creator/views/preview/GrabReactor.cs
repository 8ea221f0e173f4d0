using DezoPlayset.Core;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;
using DezoTouch;

namespace DezoCrew.Creator.Views.Controls;

/// <summary>Lets whoever stands below it answer a tap: with a face if it has the time for one, or else with its body.</summary>
public sealed partial class GrabReactor : GrabListener
{
    IRigBehaviourMessageDispatcher[]? m_MessageDispatchers;

    [SceneData, Find] public partial Grabbable? Grabbable { get; set; }
    [SceneData] public partial Face? Face { get; set; }

    /// <summary>Seconds from one reaction to the next.</summary>
    [SceneData] public float BodyReactionInterval { get; set; }

    public float TimeEnabled { get; private set; }
    public float TimeLastTriggered { get; private set; }
    public float TimeSinceEnabled => Clock.Now - TimeEnabled;
    public float TimeSinceTriggered => Clock.Now - TimeLastTriggered;

    public bool CanDispatchMessages => MessageDispatchers.Length > 0;
    public bool CanTriggerBodyReaction => CanDispatchMessages && TimeSinceTriggered > BodyReactionInterval;
    public bool CanTriggerFaceReaction => CanTriggerBodyReaction && Face is not null;

    protected override Grabbable? Heard => Grabbable;

    /// <summary>All that pass messages on to the characters below it. They are looked for again while there are none, and as soon as one of them is gone.</summary>
    IRigBehaviourMessageDispatcher[] MessageDispatchers
    {
        get
        {
            if (m_MessageDispatchers is not { Length: > 0 } || Array.Exists(m_MessageDispatchers, static dispatcher => dispatcher.OrNull() is null))
                m_MessageDispatchers = FindAllBelow<IRigBehaviourMessageDispatcher>(includeInactive: true);
            return m_MessageDispatchers;
        }
    }

    public void TriggerReaction()
    {
        if (!TriggerFaceReaction())
            TriggerBodyReaction();
    }

    /// <summary>Has the character answer with its face. Returns false for one who has better things to do.</summary>
    public bool TriggerFaceReaction()
    {
        if (!CanTriggerFaceReaction)
            return false;
        TriggerFaceReactionMessage message = new();
        Dispatch(message);
        if (message.Success)
            TimeLastTriggered = Clock.FixedNow;
        return message.Success;
    }

    public void TriggerBodyReaction()
    {
        if (!CanTriggerBodyReaction)
            return;
        Dispatch(new TriggerBodyReactionMessage());
        TimeLastTriggered = Clock.Now;
    }

    protected override void Enabled() => TimeEnabled = Clock.Now;

    protected override void Reset() => BodyReactionInterval = 0.35f;

    protected override void OnRelease(Grabbable grabbable, Touch touch)
    {
        if (touch.IsTap)
            TriggerReaction();
    }

    void Dispatch(RigBehaviourMessage message)
    {
        foreach (IRigBehaviourMessageDispatcher dispatcher in MessageDispatchers)
            dispatcher.DispatchMessage(message);
    }
}
