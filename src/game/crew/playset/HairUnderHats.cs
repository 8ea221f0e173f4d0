using DezoCrew.Rigs;
using DezoCrew.Rigs.Watchers;
using DezoPlayset.Pieces;
using DezoPlayset.Rigs.Behaviours;
using DezoPlayset.Sockets;

namespace DezoCrew.Playset;

/// <summary>
/// In a playset anything can be a hat, and hats are lent. Whatever a friend has on its head presses the hair down, as its own hat did,
/// until the head is bare again. A bare head that sleeps gets a nightcap.
/// </summary>
public sealed partial class HairUnderHats : Component, ICrewPlaysetPieceInitializer, IRigBehaviour
{
    bool m_IsAsleep;

    /// <summary>Seen on a bare head.</summary>
    [SceneData] public partial CrewSlot? High { get; set; }

    /// <summary>Seen below a hat.</summary>
    [SceneData] public partial CrewSlot? Low { get; set; }

    /// <summary>For the friend's own hat. It is empty as soon as that is a piece.</summary>
    [SceneData] public partial CrewSlot? Hat { get; set; }

    [SceneData] public partial SceneObject? Nightcap { get; set; }

    /// <summary>What looks after the hair anywhere else.</summary>
    [SceneData] public partial CrewExclusiveSlotManager? OwnHat { get; set; }
    [SceneData] public partial CrewSlotWatcher? OwnHatWatcher { get; set; }

    [FindAbove] partial Piece? Piece { get; }

    Socket? Head => Piece?.Socket;

    public void OnPlaysetPieceInitialize(Piece piece)
    {
        OwnHat?.DestroyNow();
        OwnHatWatcher?.DestroyNow();
        Refresh();
    }

    /// <summary>A part of sleeping.</summary>
    public void Activate() => Refresh(isAsleep: true);
    public void Deactivate() => Refresh(isAsleep: false);
    public void UpdateBehaviour() { }

    [ListensTo(nameof(Head))]
    void OnDidAttach(Socket socket, ISocketable piece) => Refresh();

    [ListensTo(nameof(Head))]
    void OnDidDetach(Socket socket, ISocketable piece) => Refresh();

    void Refresh(bool isAsleep)
    {
        m_IsAsleep = isAsleep;
        Refresh();
    }

    void Refresh()
    {
        bool isBare = Head is null or { IsEmpty: true } && Hat?.ChildPart is null;
        Nightcap?.IsActive = isBare && m_IsAsleep;
        High?.ChildPart?.SceneObject.IsActive = isBare && !m_IsAsleep;
        Low?.SceneObject.IsActive = !isBare || m_IsAsleep;
    }
}
