using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Panning;
using DezoPlayset.Parallax;
using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>A floor: pieces that stand on it slide until they rest.</summary>
public sealed partial class FlooredPieceDriver : SocketDriver
{
    [SceneData] public partial Confiner? Confiner { get; set; }
    [SceneData] public float BoundaryBounciness { get; set; }

    /// <summary>The part of the speed that is lost in each step.</summary>
    [SceneData] public float Friction { get; set; }

    /// <summary>The layer of scenery that the floor belongs to: how deep it lies decides how far the view can follow.</summary>
    [SceneData, FindAbove] public partial ParallaxTransform? ParallaxTransform { get; set; }

    public override void UpdateDriver()
    {
        if (!Confiner.Exists() || Socket is not { } socket)
            return;
        Vector2 boundary = Confiner.CalculateBoundary(ParallaxTransform?.ParallaxDepth ?? 0);
        foreach (ISocketable piece in socket.GetContents())
        {
            if (MoveableUtil.GetMoveable(piece) is not { } moveable)
                continue;
            Floorable? floorable = FloorableUtil.GetFloorable(piece);
            moveable.Velocity *= 1 - Friction;
            // Pushed sideways it stays on the floor where that falls away. Only a jump takes it off.
            floorable?.KeepsToFloor = moveable.Velocity.Y <= Math.Abs(moveable.Velocity.X);
            Confiner.ApplyConfiner(piece, boundary, BoundaryBounciness);
            moveable.ApplyVelocity();
            floorable?.KeepsToFloor = false;
            // Over the edge there is nothing to stand on.
            if (floorable is { CurrentFloor: null })
                LeaveFloor(socket, piece);
        }
    }

    /// <summary>Lets a piece fall or go to a place near the edge, but not on a ride out of the picture, nor from the slide onto the head of the last one.</summary>
    static void LeaveFloor(Socket floor, ISocketable piece)
    {
        floor.Detach(piece);
        Socket? next = SocketManager.Instance?.FindAcceptingSocket(piece);
        // Nobody has put them there.
        bool isOnHead = StackUtil.HasFace(piece as IPiece) && StackUtil.HasFace(next?.Socketable?.Root.Find<Piece>());
        DetacherUtil.Attach(piece, RideExit.IsSeen(next) && !isOnHead ? next : SocketManager.Instance?.AirSocket);
    }
}
