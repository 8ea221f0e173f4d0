using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoTouch;

namespace DezoPlayset.Sockets;

/// <summary>Takes in whoever is let go right in front of an opening. They become smaller in there, so their feet are still far away when they cover the opening.</summary>
public sealed partial class CatchInFront : PieceAcceptor
{
    [SceneData, FindAbove] public partial Socket? Socket { get; set; }

    /// <summary>The middle of the opening, seen from the socket.</summary>
    [SceneData] public Vector2 Center { get; set; }
    [SceneData] public Vector2 Extents { get; set; }

    /// <summary>Whether a face in front of it is enough, however far down the body hangs. It isn't near the ground, where somebody tall only stands before it.</summary>
    [SceneData] public bool CountsFaces { get; set; }

    /// <summary>Knows what may snap onto what.</summary>
    [FindAbove] partial SnappingPieceAcceptor? Rules { get; }

    public override Socket? GetAcceptingSocket(ISocketable piece)
    {
        if (Socket is not { IsEmpty: true } socket || Rules is not { } rules || !rules.IsLetGo(piece) || rules.BlockerMap?.IsBlocked(socket) == true)
            return null;
        bool isMeant = MoveableUtil.GetMoveable(piece)?.Find<TouchArea>() is { } body && IsInFront(body.Bounds.Center.AsVector2() - socket.Position - Center)
            || CountsFaces && StackUtil.HasFace(piece as IPiece) && IsInFront(FaceUtil.GetFace(piece) - socket.Position - Center);
        return isMeant && rules.IsValidSocket(socket, piece) ? socket : null;
    }

    bool IsInFront(Vector2 way) => Math.Abs(way.X) <= Extents.X && Math.Abs(way.Y) <= Extents.Y;
}
