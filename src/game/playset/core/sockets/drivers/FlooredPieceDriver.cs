using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Parallax;

namespace DezoPlayset.Sockets;

/// <summary>A floor: pieces that stand on it slide until they rest.</summary>
public sealed partial class FlooredPieceDriver : SocketDriver
{
    [SceneData] public float BoundaryBounciness { get; set; }

    /// <summary>The part of the speed that a step takes.</summary>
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
            FloorSegment? floor = FloorableUtil.GetFloorSegment(piece);
            moveable.Velocity *= 1 - Friction;
            Confiner.ApplyConfiner(piece, boundary, BoundaryBounciness);
            moveable.ApplyVelocity();
            if (FloorableUtil.GetFloorable(piece) is not { CurrentFloor: null } floorable)
                continue;
            // Pushed sideways it stays on the floor where that falls away. Only a jump takes it off.
            if (moveable.Velocity.Y <= Math.Abs(moveable.Velocity.X))
                floorable.SnapToFloor(floor);
            // Over the edge there is nothing to stand on.
            if (floorable.CurrentFloor is null)
                DetacherUtil.Detach(socket, piece);
        }
    }
}
