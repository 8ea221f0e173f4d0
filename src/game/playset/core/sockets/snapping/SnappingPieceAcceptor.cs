using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>
/// Offers a piece that is let go, and neither thrown nor on a floor, the nearest free socket that it can snap onto. From a floor, it
/// may still climb into a low seat.
/// </summary>
public sealed partial class SnappingPieceAcceptor : PieceAcceptor
{
    /// <summary>The part that counts of how far below a seat somebody hangs, and how far to the side of it they may be for that.</summary>
    const float Hanging = 0.7f, Straight = 0.3f;

    /// <summary>Asked whether a socket may take a piece. Of several, each can refuse.</summary>
    public Func<Socket, ISocketable, bool>? Validation { get; set; }

    /// <summary>The greatest distance from the piece's anchor to the socket.</summary>
    [SceneData] public float DistanceLimit { get; set; }

    /// <summary>
    /// The greatest distance for a piece that stands on a floor, and only to wheelchairs and to places that no piece carries. At 0 it stays
    /// where it is.
    /// </summary>
    [SceneData] public float FlooredDistanceLimit { get; set; }

    /// <summary>The greatest speed at which a piece is caught, in scene units a step.</summary>
    [SceneData] public float SpeedLimit { get; set; }

    [SceneData] public SocketProximityMap?[] ProximityMaps { get; set; } = [];
    [SceneData] public partial SocketBlockerMap? BlockerMap { get; set; }
    [SceneData] public bool AllowMultipleOccupancy { get; set; }

    public float SqrDistanceLimit => DistanceLimit * DistanceLimit;
    public float SqrSpeedLimit => SpeedLimit * SpeedLimit;

    public override Socket? GetAcceptingSocket(ISocketable piece) => FindNearest(piece, areToysAllowed: true);

    /// <summary>Returns the nearest free socket that a piece can snap onto now.</summary>
    /// <param name="areToysAllowed">Whether those that other pieces carry count as well. Wheelchairs always do.</param>
    public Socket? FindNearest(ISocketable piece, bool areToysAllowed)
    {
        bool isFloored = FloorableUtil.IsFloored(piece);
        if (SocketableUtil.GetSocketable(piece) is null || GrabbableUtil.IsGrabbed(piece) || isFloored && FlooredDistanceLimit == 0
            || GetVelocity(piece).LengthSquared() > SqrSpeedLimit)
            return null;
        Socket? ownTop = StackUtil.GetTopSocket(piece as ISocket), nearest = null, seat = null;
        float least = isFloored ? FlooredDistanceLimit * FlooredDistanceLimit : float.PositiveInfinity;
        foreach (SocketProximityPoint point in GetPointsNear(piece))
        {
            if (point.Socket is not { } socket || socket == ownTop || (isFloored || !areToysAllowed) && socket.Owner is not null && !IsWheelchairFor(piece, socket)
                || CalculateSqrDistance(socket, piece) is var distance && float.IsPositiveInfinity(distance))
                continue;
            if (IsWheelchairFor(piece, socket) && Math.Abs(GetDisplacement(socket, piece).X) < Straight)
                seat = socket;
            if (distance < least)
                (nearest, least) = (socket, distance);
        }
        // Whoever is right before a wheelchair means that, and not a place on the ground behind it.
        return seat is not null && SocketSnapper.FindInstance(nearest) is { IsOnGround: true } ? seat : nearest;
    }

    /// <summary>Whether the socket is the seat of a wheelchair, and the piece somebody who can sit there.</summary>
    public static bool IsWheelchairFor(ISocketable piece, Socket socket) =>
        socket.Owner is not null && SocketSnapper.FindInstance(socket) is { IsSeat: true } && StackUtil.HasFace(piece as IPiece);

    public List<SocketProximityPoint> GetPointsNear(ISocketable piece)
    {
        Vector2 place = MoveableUtil.GetMoveable(piece)?.Position ?? default, reach = new(DistanceLimit);
        return GetPointsBetween(place - reach, place + reach);
    }

    public List<SocketProximityPoint> GetPointsBetween(Vector2 min, Vector2 max) => SocketProximityUtil.GetPoints(min, max, ProximityMaps);

    /// <summary>The way from the socket to the anchor of the piece that would come to lie on it.</summary>
    public static Vector2 GetDisplacement(Socket socket, ISocketable piece) =>
        (AlignableUtil.GetAnchor(piece, SocketSnapper.FindInstance(socket)?.AnchorType)?.Position ?? MoveableUtil.GetMoveable(piece)?.Position ?? default) - socket.Position;

    /// <summary>
    /// The way that counts for how near a socket is. Somebody who is lower than a place on the ground only stands before it, so that no more
    /// than the way to the side is missing, and whoever is let go hangs below the finger that means a seat. Toys that lie there are left alone.
    /// </summary>
    public static Vector2 GetWay(Socket socket, ISocketable piece)
    {
        Vector2 way = GetDisplacement(socket, piece);
        if (way.Y >= 0 || !StackUtil.HasFace(piece as IPiece) || SocketSnapper.FindInstance(socket) is not { } snapper)
            return way;
        if (snapper.IsOnGround)
            way.Y = 0;
        else if (socket.Owner is null && snapper.IsSeat && Math.Abs(way.X) < Straight && !FloorableUtil.IsFloored(piece))
            way.Y *= Hanging;
        return way;
    }

    public static Vector2 GetVelocity(ISocketable piece) => MoveableUtil.GetMoveable(piece)?.Velocity ?? default;

    /// <summary>Whether a piece has been let go in the air, and not thrown.</summary>
    public bool IsLetGo(ISocketable piece) =>
        !GrabbableUtil.IsGrabbed(piece) && !FloorableUtil.IsFloored(piece) && GetVelocity(piece).LengthSquared() <= SqrSpeedLimit;

    public bool IsValidSocket(Socket socket, ISocketable piece)
    {
        foreach (Func<Socket, ISocketable, bool> isValid in Delegate.EnumerateInvocationList(Validation))
        {
            if (!isValid(socket, piece))
                return false;
        }
        return true;
    }

    /// <summary>The square of the distance from the piece's anchor to the socket; infinite for a socket that can't take the piece.</summary>
    float CalculateSqrDistance(Socket socket, ISocketable piece)
    {
        if (!AllowMultipleOccupancy && !socket.IsEmpty || BlockerMap is { } blockers && blockers.IsBlocked(socket) || SocketSnapper.FindInstance(socket) is null)
            return float.PositiveInfinity;
        float distance = GetWay(socket, piece).LengthSquared();
        return distance <= SqrDistanceLimit && IsValidSocket(socket, piece) ? distance : float.PositiveInfinity;
    }
}
