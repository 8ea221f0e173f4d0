using DezoPlayset.Core;
using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>
/// Keeps toys from snapping onto a place that is for whoever does something there, such as a cart's shaft: they would only hold the place, and
/// nobody could tell why the pony doesn't pull. A toy that carries somebody would stay when they leave. Only whoever sits in a wheelchair brings it along.
/// </summary>
public sealed partial class NoToys : SocketCompanion
{
    /// <summary>The one that offers places.</summary>
    [SceneData, FindAbove] public partial SnappingPieceAcceptor? Acceptor { get; set; }

    protected override void Enabled() => Acceptor?.Validation += IsAllowed;
    protected override void Disabled() => Acceptor?.Validation -= IsAllowed;

    bool IsAllowed(Socket socket, ISocketable piece) =>
        socket != Socket || AlignableUtil.GetAnchor<FaceAnchor>(piece) is not null
        || SocketSnapper.FindInstance(SocketUtil.GetSocket(piece)) is { IsSeat: true } && StackUtil.HasFace(piece as IPiece);
}
