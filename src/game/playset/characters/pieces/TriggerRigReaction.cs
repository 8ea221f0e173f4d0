using DezoPlayset.Core;
using DezoPlayset.Rigs;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;
using DezoTouch;

namespace DezoPlayset.Pieces;

/// <summary>
/// Lets a character feel what is done to its piece. Tapped, it makes a face, or moves its body when it has no time for that.
/// It may also make one when it is put somewhere, or something is put on it.
/// </summary>
public sealed partial class TriggerRigReaction : Component, ISerializeFace
{
    /// <summary>For how long no place and no load surprises the character once it has come on stage, in seconds. A piece goes through the air to its floor first.</summary>
    const float Arrival = 0.1f;

    Cached<IRigBehaviourMessageDispatcher> m_Dispatcher;
    float m_TimeEnabled, m_TimeLastTriggered;

    /// <summary>The face of the character. Without one, only the body reacts.</summary>
    [SceneData] public partial Face? Face { get; set; }

    /// <summary>The shortest time from one reaction to the next, in seconds.</summary>
    [SceneData] public float BodyReactionInterval { get; set; }

    /// <summary>How likely the character makes a face when it is put somewhere, or something is put on it, from 0 to 1.</summary>
    [SceneData] public float SocketReactionProbability { get; set; }

    /// <summary>How likely the character makes a face when a hand picks it up, from 0 to 1. Unless it is set, <see cref="SocketReactionProbability"/> decides.</summary>
    [SceneData] public float? HandReactionProbability { get; set; }

    [FindAbove] public partial IPiece? Piece { get; }

    public float TimeSinceEnabled => Clock.FixedNow - m_TimeEnabled;
    public float TimeSinceTriggered => Clock.FixedNow - m_TimeLastTriggered;
    public bool CanReceiveMessages => Dispatcher is not null;
    public bool CanTriggerBodyReaction => CanReceiveMessages && TimeSinceTriggered > BodyReactionInterval;
    public bool CanTriggerFaceReaction => CanTriggerBodyReaction && Face is not null;

    /// <summary>Whether the character makes a face about its place or its load. Each call throws the dice anew.</summary>
    public bool CanTriggerSocketReaction => CanReact(SocketReactionProbability);

    IRigBehaviourMessageDispatcher? Dispatcher => m_Dispatcher.Get(this, static trigger => trigger.FindOwn<IRigBehaviourMessageDispatcher>());
    Socket? CarriedSocket => Piece?.Socket;
    Socketable? Socketable => Piece?.Socketable;
    Grabbable? Grabbable => Piece?.Grabbable;

    [Find] partial BehaveWhileHanging? Hanging { get; }

    public static TriggerRigReaction? FindInstance(IPiece? piece) =>
        SocketableUtil.GetSocketable(piece)?.FindOwn<TriggerRigReaction>() is { } trigger && trigger.Piece == piece ? trigger : null;

    /// <summary>Lets the character make a face; false when it didn't want to.</summary>
    public bool TriggerFaceReaction()
    {
        if (!CanTriggerFaceReaction)
            return false;
        TriggerFaceReactionMessage message = new();
        Dispatcher?.DispatchMessage(message);
        if (message.Success)
            m_TimeLastTriggered = Clock.FixedNow;
        return message.Success;
    }

    public void TriggerBodyReaction()
    {
        if (!CanTriggerBodyReaction)
            return;
        Dispatcher?.DispatchMessage(new TriggerBodyReactionMessage());
        m_TimeLastTriggered = Clock.FixedNow;
    }

    protected override void Enabled() => m_TimeEnabled = Clock.FixedNow;

    protected override void Reset() => (BodyReactionInterval, SocketReactionProbability) = (0.35f, 0.2f);

    [ListensTo(nameof(CarriedSocket), nameof(Socket.OnDidAttach))]
    void OnDidCarry(Socket socket, ISocketable piece)
    {
        if (CanTriggerSocketReaction)
            TriggerFaceReaction();
    }

    [ListensTo(nameof(Socketable))]
    void OnDidAttach(Socket socket, Socketable socketable)
    {
        // From the hand into the air is no other place.
        if (Hanging is { IsHanging: true })
            return;
        if (Grabbable is { IsGrabbed: true } && HandReactionProbability is { } probability ? CanReact(probability) : CanTriggerSocketReaction)
            TriggerFaceReaction();
    }

    [ListensTo(nameof(Grabbable))]
    void OnRelease(Grabbable grabbable, Touch touch)
    {
        if (touch.IsTap && !TriggerFaceReaction())
            TriggerBodyReaction();
    }

    bool CanReact(float probability) => Chance.Happens(probability) && TimeSinceEnabled > Arrival;
}
