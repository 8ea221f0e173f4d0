using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoTouch;

namespace DezoPlayset.Sockets;

/// <summary>Takes in whoever is let go right in front of an opening. They become smaller in there, so their feet are still far away when they cover the opening.</summary>
public sealed partial class CatchInFront : PieceAcceptor
{
    [SceneData, FindAbove] public partial Socket? Socket { get; set; }

    /// <summary>The middle of the opening, seen from the socket.</summary>
    [SceneData] public Vector2 Center { get; set; }
    [SceneData] public Vector2 Extents { get; set; }

    /// <summary>Knows what may snap onto what.</summary>
    [FindAbove] partial SnappingPieceAcceptor? Rules { get; }

    public override Socket? GetAcceptingSocket(ISocketable piece)
    {
        if (Socket is not { IsEmpty: true } socket || Rules is not { } rules || rules.BlockerMap?.IsBlocked(socket) == true
            || GrabbableUtil.IsGrabbed(piece) || FloorableUtil.IsFloored(piece) || SnappingPieceAcceptor.GetVelocity(piece).LengthSquared() > rules.SqrSpeedLimit)
            return null;
        return MoveableUtil.GetMoveable(piece)?.Find<TouchArea>() is { } body && IsInFront(body.Bounds.Center.AsVector2() - socket.Position - Center) && rules.IsValidSocket(socket, piece)
            ? socket : null;
    }

    bool IsInFront(Vector2 way) => Math.Abs(way.X) <= Extents.X && Math.Abs(way.Y) <= Extents.Y;
}
