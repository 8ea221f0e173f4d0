using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>
/// Keeps toys from snapping onto a place that is for whoever does something there, such as a cart's shaft: they would only hold the place, and
/// nobody could tell why the pony doesn't pull. Somebody who stands on a toy may come.
/// </summary>
public sealed partial class NoToys : SocketCompanion
{
    /// <summary>The one that offers places.</summary>
    [SceneData, FindAbove] public partial SnappingPieceAcceptor? Acceptor { get; set; }

    protected override void Enabled() => Acceptor?.Validation += IsAllowed;
    protected override void Disabled() => Acceptor?.Validation -= IsAllowed;

    bool IsAllowed(Socket socket, ISocketable piece) => socket != Socket || StackUtil.HasFace(piece as IPiece);
}
