using DezoPlayset.Flooring;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots.Water;

/// <summary>
/// Keeps whoever is put down on the ground before a pond there. Seen from the front, they are right before what floats on it, and would
/// climb into that as into a low seat beside them.
/// </summary>
public sealed partial class StayAshore : Component
{
    /// <summary>The one that offers places.</summary>
    [SceneData, FindAbove] public partial SnappingPieceAcceptor? Acceptor { get; set; }

    protected override void Enabled() => Acceptor?.Validation += IsAllowed;
    protected override void Disabled() => Acceptor?.Validation -= IsAllowed;

    bool IsAllowed(Socket socket, ISocketable piece) => !FloorableUtil.IsFloored(piece) || !socket.Transform.IsPartOf(Transform);
}
