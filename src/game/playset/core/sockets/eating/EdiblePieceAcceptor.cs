using DezoPlayset.Core;
using DezoPlayset.Eating;
using DezoPlayset.Looking;
using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>Sends food that is let go before an open mouth to the socket in which it is eaten.</summary>
public sealed partial class EdiblePieceAcceptor : PieceAcceptor
{
    [SceneData] public float DistanceLimit { get; set; }

    /// <summary>The greatest speed at which food is caught, in scene units a step.</summary>
    [SceneData] public float SpeedLimit { get; set; }

    [SceneData] public partial EdiblePieceSocket? EdiblePieceSocket { get; set; }
    [SceneData] public partial EaterMap? EaterMap { get; set; }
    [SceneData] public partial SocketBlockerMap? BlockerMap { get; set; }

    public float SqrDistanceLimit => DistanceLimit * DistanceLimit;
    public float SqrSpeedLimit => SpeedLimit * SpeedLimit;

    public override Socket? GetAcceptingSocket(ISocketable piece)
    {
        if (EdiblePieceSocket is not { } mouth)
            return null;
        mouth.Eater = EdibleUtil.IsEdible(piece) && !GrabbableUtil.IsGrabbed(piece) ? FindEater(piece) : null;
        return mouth.Socket;
    }

    IEater? FindEater(ISocketable piece)
    {
        if (MoveableUtil.GetMoveable(piece) is not { } moveable || moveable.Velocity.LengthSquared() > SqrSpeedLimit || EaterMap is not { } map)
            return null;
        // Food is bitten where characters look at it.
        Vector2 food = moveable.FindOwn<ILookTarget>()?.Position ?? moveable.Position, reach = new(DistanceLimit);
        (IEater? nearest, float least) = (null, float.PositiveInfinity);
        foreach (IEater eater in map.GetEaters(moveable.Position - reach, moveable.Position + reach))
        {
            float distance = Vector2.DistanceSquared(food, eater.Position);
            if (distance < least && distance <= SqrDistanceLimit && !IsCarriedBy(piece, eater) && !IsHidden(eater))
                (nearest, least) = (eater, distance);
        }
        return nearest;
    }

    /// <summary>Whether the eater stands on the piece, or on a stack above it: nobody eats what carries it.</summary>
    static bool IsCarriedBy(ISocketable piece, IEater eater) =>
        (eater as Component)?.FindAbove<Socketable>() is { } body && body.Root == piece.Socketable;

    bool IsHidden(IEater eater) => BlockerMap?.IsEaterBlocked(eater.Position, eater.MouthLayer?.Rank ?? 0) ?? false;
}
