using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>Lets some kinds of pieces snap onto a few places only, and onto nobody's head.</summary>
public sealed partial class SnapOnlyOnto : Component
{
    [SceneData] public partial PieceSKUList? Kinds { get; set; }
    [SceneData] public Socket?[] Places { get; set; } = [];

    /// <summary>The one that offers places.</summary>
    [SceneData, Find] public partial SnappingPieceAcceptor? Acceptor { get; set; }

    protected override void Enabled() => Acceptor?.Validation += IsAllowed;
    protected override void Disabled() => Acceptor?.Validation -= IsAllowed;

    bool IsAllowed(Socket socket, ISocketable piece) => piece is not IPiece known || Kinds?.Contains(known.SKU) != true || Places.Contains(socket);
}
