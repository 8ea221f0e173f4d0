using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoTouch;

namespace DezoPlayset.Sockets;

/// <summary>
/// Puts a toy that is let go on somebody's face onto their head, however near a seat beside them is: a child who gives somebody a hat looks at
/// the face. Whoever has a face as well comes there only if they would fall otherwise, since one of the two would hide the other. Asked before
/// the acceptors that offer the nearest place.
/// </summary>
public sealed partial class FacesBeforePlaces : PieceAcceptor
{
    /// <summary>How far from the face the middle of the toy, or somebody between face and feet, is at most, in scene units.</summary>
    const float Reach = 0.5f;

    /// <summary>The one that offers the nearest place, and knows what may snap onto what.</summary>
    [SceneData, Find] public partial SnappingPieceAcceptor? Nearest { get; set; }

    public override Socket? GetAcceptingSocket(ISocketable piece)
    {
        if (Nearest is not { } rules || !rules.IsLetGo(piece) || MoveableUtil.GetMoveable(piece)?.Find<TouchArea>() is not { } body)
            return null;
        bool hasFace = StackUtil.HasFace(piece as IPiece);
        // A place of their own is better than a head.
        if (hasFace && rules.GetAcceptingSocket(piece) is not null)
            return null;
        Vector2 high = hasFace ? FaceUtil.GetFace(piece) : body.Bounds.Center.AsVector2();
        Vector2 low = hasFace ? high with { Y = Math.Min(high.Y, body.Bounds.Min.Y) } : high;
        Socket? nearest = null;
        float least = Reach * Reach;
        foreach (SocketProximityPoint point in rules.GetPointsNear(piece))
        {
            if (point.Socket?.Owner is not IPiece wearer || AlignableUtil.GetAnchor<FaceAnchor>(wearer) is not { } head
                || FaceUtil.GetFace(wearer) is var face && Vector2.DistanceSquared(face, Vector2.Clamp(face, low, high)) is var distance && distance >= least
                // On a floor they make room for each other, but not as much as for somebody who lies.
                || hasFace && head.Elsewhere is null && SocketSnapper.FindInstance(wearer.Socketable?.Root.Socket) is null
                // Whoever wears a hat already gets another one on top.
                || StackUtil.GetTopSocket(wearer) is not { } top || !CanTake(top, piece, rules))
                continue;
            (nearest, least) = (top, distance);
        }
        return nearest;
    }

    static bool CanTake(Socket top, ISocketable piece, SnappingPieceAcceptor rules) =>
        SocketProximityPoint.FindInstance(top) is { IsOn: true } && rules.BlockerMap?.IsBlocked(top) != true && rules.IsValidSocket(top, piece);
}
