using DezoPlayset.Core;
using DezoPlayset.Sockets;

namespace DezoPlayset.Pieces;

/// <summary>Lets a piece that jumps into its place push whoever it jumps on.</summary>
public sealed partial class RecoilOnAttach : Component
{
    /// <summary>The part of the jump that becomes a push.</summary>
    const float Recoil = 0.2f;

    Vector2 m_Position;

    [FindAbove] public partial Socketable? Socketable { get; }

    protected override void Enabled() => m_Position = Socketable?.Moveable?.Position ?? default;

    [ListensTo(nameof(Socketable))]
    void OnWillAttach(Socket socket, Socketable socketable) => m_Position = socketable.Moveable?.Position ?? default;

    [ListensTo(nameof(Socketable))]
    void OnDidAttach(Socket socket, Socketable socketable)
    {
        if (socketable.Moveable is not { } moveable || m_Position == moveable.Position)
            return;
        Vector2 push = Recoil * (m_Position - moveable.Position);
        // The sockets still have to put everything in its place.
        SocketManager.Instance?.DelayCall += () => Moveable.TriggerAccelerationEvent(socketable.OrNull()?.Root.Moveable, push);
    }
}
