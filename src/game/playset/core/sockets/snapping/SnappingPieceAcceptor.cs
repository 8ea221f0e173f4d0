using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>Offers a piece that is let go, and neither thrown nor on a floor, the nearest free socket that it can snap onto.</summary>
public sealed partial class SnappingPieceAcceptor : PieceAcceptor
{
    /// <summary>Asked whether a socket may take a piece. Of several, each can refuse.</summary>
    public Func<Socket, ISocketable, bool>? Validation { get; set; }

    /// <summary>The greatest distance from the piece's anchor to the socket.</summary>
    [SceneData] public float DistanceLimit { get; set; }

    /// <summary>The greatest speed at which a piece is caught, in scene units a step.</summary>
    [SceneData] public float SpeedLimit { get; set; }

    [SceneData] public SocketProximityMap?[] ProximityMaps { get; set; } = [];
    [SceneData] public partial SocketBlockerMap? BlockerMap { get; set; }
    [SceneData] public bool AllowMultipleOccupancy { get; set; }

    public float SqrDistanceLimit => DistanceLimit * DistanceLimit;
    public float SqrSpeedLimit => SpeedLimit * SpeedLimit;

    public override Socket? GetAcceptingSocket(ISocketable piece)
    {
        if (SocketableUtil.GetSocketable(piece) is null || !IsLetGo(piece))
            return null;
        Socket? ownTop = StackUtil.GetTopSocket(piece as ISocket), nearest = null;
        float least = float.PositiveInfinity;
        foreach (SocketProximityPoint point in GetPointsNear(piece))
        {
            if (point.Socket is { } socket && socket != ownTop && GetDisplacement(socket, piece).LengthSquared() is var distance && distance < least
                && distance <= SqrDistanceLimit && CanTake(socket, piece))
                (nearest, least) = (socket, distance);
        }
        return nearest;
    }

    public List<SocketProximityPoint> GetPointsNear(ISocketable piece)
    {
        Vector2 place = MoveableUtil.GetMoveable(piece)?.Position ?? default, reach = new(DistanceLimit);
        return GetPointsBetween(place - reach, place + reach);
    }

    public List<SocketProximityPoint> GetPointsBetween(Vector2 min, Vector2 max) => SocketProximityUtil.GetPoints(min, max, ProximityMaps);

    /// <summary>The way from the socket to the anchor of the piece that would come to lie on it.</summary>
    public static Vector2 GetDisplacement(Socket socket, ISocketable piece) =>
        (AlignableUtil.GetAnchor(piece, SocketSnapper.FindInstance(socket)?.AnchorType)?.Position ?? MoveableUtil.GetMoveable(piece)?.Position ?? default) - socket.Position;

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

    /// <summary>Whether a socket is free and not hidden, and the piece may snap onto it.</summary>
    public bool CanTake(Socket socket, ISocketable piece) =>
        (AllowMultipleOccupancy || socket.IsEmpty) && SocketSnapper.FindInstance(socket) is not null && BlockerMap?.IsBlocked(socket) != true && IsValidSocket(socket, piece);

    /// <summary>Returns the top of a stack, if the piece may snap onto it.</summary>
    public Socket? FindTop(ISocket? stackBase, ISocketable piece) =>
        StackUtil.GetTopSocket(stackBase) is { } top && SocketProximityPoint.FindInstance(top) is { IsOn: true } && CanTake(top, piece) ? top : null;
}
