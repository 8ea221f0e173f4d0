using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;
using DezoPlayset.Spots;

namespace DezoPlayset.Pieces;

/// <summary>
/// Lets a character do something else for as long as its piece is at such a place, whatever it did before: hang from a hand,
/// fall through the air. What comes afterwards may be how it takes being put down.
/// </summary>
public sealed partial class BehaveWhileAttached : Component, ISpotMessageReceiver
{
    readonly Action m_Settle;
    bool m_IsThere;

    public BehaveWhileAttached() => m_Settle = Settle;

    [SceneData] public partial RigBehaviourDriver? Driver { get; set; }
    [SceneData] public partial IRigBehaviour? Behaviour { get; set; }
    [SceneData] public partial IRigBehaviour? Afterwards { get; set; }

    public void ReceiveMessage(SpotMessage message)
    {
        m_IsThere = message is AttachedMessage;
        if (m_IsThere)
            Driver?.Behaviour = Behaviour;
        else
            // From one such place it may go right on to another.
            SocketManager.Instance?.DelayCall += m_Settle;
    }

    void Settle()
    {
        if (!m_IsThere && Driver is { } driver && driver.Behaviour == Behaviour)
            driver.Behaviour = Afterwards;
    }
}
