using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>
/// Lets places and floors win over toys that lie right below them. Whoever is let go a little too low for a cart means the cart, and not the
/// hat on the ground before it. Asked before the acceptor that offers the nearest place of all.
/// </summary>
public sealed partial class PlacesBeforeToys : PieceAcceptor
{
    /// <summary>How far to the side a toy can lie and still be below a place, in scene units.</summary>
    const float Reach = 0.45f;

    /// <summary>How much nearer than the place a toy has to be to be meant all the same.</summary>
    const float Nearer = 2;

    /// <summary>What the piece could fall on.</summary>
    [SceneData] public partial IFloor? Floor { get; set; }

    /// <summary>The one that offers the nearest place.</summary>
    [SceneData, Find] public partial SnappingPieceAcceptor? Nearest { get; set; }

    public override Socket? GetAcceptingSocket(ISocketable piece)
    {
        // Whoever is let go over something open climbs into it, or sits down on a seat, and somebody's head is meant however near a place is.
        if (Nearest?.GetAcceptingSocket(piece) is not { Owner: not null } toy || toy.Find<HollowTop>() is not null || SnappingPieceAcceptor.IsWheelchairFor(piece, toy)
            || StackUtil.HasFace(toy.Socketable?.Root.Find<Piece>()))
            return null;
        if (Nearest.FindNearest(piece, areToysAllowed: false) is { } place && Math.Abs(place.Position.X - toy.Position.X) <= Reach
            && IsMeant(place.Position.Y, SnappingPieceAcceptor.GetWay(place, piece).Length()))
            return place;
        // It falls, and the floor catches it from below.
        return AlignableUtil.GetAnchor<FootAnchor>(piece) is { Position: var feet } && Floor?.GetFloorBetween(feet, feet - new Vector2(0, 0.01f)) is { Floor: not null } above
            && IsMeant(above.Position.Y, Vector2.Distance(above.Position, feet)) ? SocketManager.Instance?.AirSocket : null;

        bool IsMeant(float height, float distance)
        {
            Vector2 way = SnappingPieceAcceptor.GetDisplacement(toy, piece);
            return height > toy.Position.Y && (way.Y < 0 || way.Length() * Nearer > distance);
        }
    }
}
