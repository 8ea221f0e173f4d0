using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;
using DezoTouch;

namespace DezoPlayset.Sockets;

/// <summary>
/// Offers a piece that is let go the place that a child means by that, which isn't always the nearest. From a floor, somebody may still climb
/// into a low seat. Asked before the acceptor that offers the nearest place.
/// </summary>
public sealed partial class LandWhereMeant : PieceAcceptor
{
    /// <summary>How far from the face the middle of a toy, or somebody between face and feet, is at most, in scene units.</summary>
    const float FaceReach = 0.5f;

    /// <summary>How far to the side a toy can lie and still be below a place, in scene units.</summary>
    const float Beside = 0.45f;

    /// <summary>How much nearer than the place a toy has to be to be meant all the same.</summary>
    const float Nearer = 2;

    /// <summary>How far the feet can be from the top of a toy that stands before a slide for that toy to be meant, in scene units.</summary>
    const float Underfoot = 0.3f;

    /// <summary>The part that counts of how far below a seat somebody hangs.</summary>
    const float Hanging = 0.7f;

    /// <summary>How far to the side of a seat somebody may be who hangs below it, or is right before it, in scene units.</summary>
    const float Straight = 0.3f;

    /// <summary>
    /// The greatest distance for a piece that stands on a floor, and only to wheelchairs and to places that no piece carries. At 0 it stays
    /// where it is.
    /// </summary>
    [SceneData] public float FlooredDistanceLimit { get; set; }

    /// <summary>What the pieces could fall on.</summary>
    [SceneData] public partial IFloor? Floor { get; set; }

    /// <summary>Knows which places there are, and what may snap onto what.</summary>
    [SceneData, Find] public partial SnappingPieceAcceptor? Rules { get; set; }

    /// <summary>Returns the place that is meant: the first of these rules that fits says which. Null if there is none nearby.</summary>
    public override Socket? GetAcceptingSocket(ISocketable piece)
    {
        if (Rules is not { } rules || GrabbableUtil.IsGrabbed(piece) || SnappingPieceAcceptor.GetVelocity(piece).LengthSquared() > rules.SqrSpeedLimit)
            return null;
        bool isFloored = FloorableUtil.IsFloored(piece), hasFace = StackUtil.HasFace(piece as IPiece);
        List<SocketProximityPoint> near = rules.GetPointsNear(piece);
        near.RemoveAll(point => MoveableUtil.GetTransform(piece) is { } body && point.Transform.IsPartOf(body));
        (Socket? place, float way) = FindNearest(near, piece, IsPlaceFor, isFloored ? FlooredDistanceLimit : rules.DistanceLimit);
        // A slide takes them away. So whoever is put down on what stands before it means that, and nobody is put onto a slide from below.
        bool isSlide = RideExit.FindInstance(place) is not null;
        float least = isSlide ? Math.Max(SnappingPieceAcceptor.GetDisplacement(place!, piece).Length(), Underfoot) : way;
        (Socket? toy, float wayToToy) = isFloored ? default : FindNearest(near, piece, IsToyFor, Math.Min(least, rules.DistanceLimit));

        // Whoever gives somebody a hat looks at the face, however near a seat beside them is. Two faces would hide each other, so whoever has
        // one as well comes onto a head only in place of falling.
        if (!isFloored && (!hasFace || place is null && toy is null) && FindHead(near, piece, hasFace) is { } head)
            return head;
        // Whoever is right before a wheelchair means that, and not a place on the ground behind it.
        if (SocketSnapper.FindInstance(place) is { IsOnGround: true } && FindNearest(near, piece, IsWheelchairBefore, rules.DistanceLimit).Socket is { } chair)
            (place, way) = (chair, GetWay(chair, piece).Length());
        // Somebody's head is meant however near a place is, and whoever is let go over something open climbs into it.
        if (toy is null || StackUtil.HasFace(toy.Socketable?.Root.Find<Piece>()) || toy.Find<HollowTop>() is not null)
            return toy ?? place;
        // Whoever is let go a little too low for a cart means the cart, and not the hat on the ground before it.
        if (place is not null && !isSlide && Math.Abs(place.Position.X - toy.Position.X) <= Beside && IsMeant(place.Position.Y, way))
            return place;
        // Whoever is a little too low for a floor falls, and it catches them from below.
        if (AlignableUtil.GetAnchor<FootAnchor>(piece) is { Position: var feet } && Floor?.GetFloorBetween(feet, feet - new Vector2(0, 0.01f)) is { Floor: not null } floor
            && IsMeant(floor.Position.Y, Vector2.Distance(floor.Position, feet)))
            return SocketManager.Instance?.AirSocket;
        return toy;

        // Whether what is that high and that far away is above the toy, and not too far to be meant.
        bool IsMeant(float height, float distance) =>
            height > toy.Position.Y && (SnappingPieceAcceptor.GetDisplacement(toy, piece).Y < 0 || wayToToy * Nearer > distance);
    }

    /// <summary>Whether a socket is a place of its own, as the seat of a wheelchair is for somebody, and not the top of a toy.</summary>
    static bool IsPlaceFor(ISocketable piece, Socket socket) => socket.Owner is null || IsWheelchairFor(piece, socket);

    static bool IsToyFor(ISocketable piece, Socket socket) => !IsPlaceFor(piece, socket);

    static bool IsWheelchairFor(ISocketable piece, Socket socket) =>
        socket.Owner is not null && SocketSnapper.FindInstance(socket) is { IsSeat: true } && StackUtil.HasFace(piece as IPiece);

    static bool IsWheelchairBefore(ISocketable piece, Socket socket) =>
        IsWheelchairFor(piece, socket) && Math.Abs(SnappingPieceAcceptor.GetDisplacement(socket, piece).X) < Straight;

    /// <summary>
    /// The way that counts for how near a socket is. Somebody who is lower than a place on the ground only stands before it, so that no more
    /// than the way to the side is missing, and whoever is let go hangs below the finger that means a seat. Toys that lie there are left alone.
    /// </summary>
    static Vector2 GetWay(Socket socket, ISocketable piece)
    {
        Vector2 way = SnappingPieceAcceptor.GetDisplacement(socket, piece);
        if (way.Y >= 0 || !StackUtil.HasFace(piece as IPiece) || SocketSnapper.FindInstance(socket) is not { } snapper)
            return way;
        if (snapper.IsOnGround)
            way.Y = 0;
        else if (socket.Owner is null && snapper.IsSeat && Math.Abs(way.X) < Straight && !FloorableUtil.IsFloored(piece))
            way.Y *= Hanging;
        return way;
    }

    /// <summary>Returns the nearest socket of a kind that can take the piece, and how far away it is. Infinitely far is none.</summary>
    (Socket? Socket, float Way) FindNearest(List<SocketProximityPoint> near, ISocketable piece, Func<ISocketable, Socket, bool> isOfKind, float limit)
    {
        (Socket?, float) nearest = (null, float.PositiveInfinity);
        foreach (SocketProximityPoint point in near)
        {
            if (point.Socket is { } socket && isOfKind(piece, socket) && GetWay(socket, piece).Length() is var way && way < limit && Rules!.CanTake(socket, piece))
                (nearest, limit) = ((socket, way), way);
        }
        return nearest;
    }

    /// <summary>Returns the top of whoever has their face where a piece is let go. Whoever wears a hat already gets another one on top.</summary>
    Socket? FindHead(List<SocketProximityPoint> near, ISocketable piece, bool hasFace)
    {
        if (MoveableUtil.GetMoveable(piece)?.Find<TouchArea>() is not { Bounds: var body })
            return null;
        Vector2 high = hasFace ? FaceUtil.GetFace(piece) : body.Center.AsVector2();
        Vector2 low = hasFace ? high with { Y = Math.Min(high.Y, body.Min.Y) } : high;
        Socket? nearest = null;
        float least = FaceReach;
        foreach (SocketProximityPoint point in near)
        {
            if (point.Socket?.Owner is not IPiece wearer || AlignableUtil.GetAnchor<FaceAnchor>(wearer) is not { } head
                || FaceUtil.GetFace(wearer) is var face && Vector2.Distance(face, Vector2.Clamp(face, low, high)) is var distance && distance >= least
                // On a floor two faces make room for each other, but not as much as for somebody who lies.
                || hasFace && head.Elsewhere is null && SocketSnapper.FindInstance(wearer.Socketable?.Root.Socket) is null
                || Rules!.FindTop(wearer, piece) is not { } top)
                continue;
            (nearest, least) = (top, distance);
        }
        return nearest;
    }
}
