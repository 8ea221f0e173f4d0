using DezoPlayset.Core;
using DezoPlayset.Flooring;

namespace DezoPlayset.Sockets;

/// <summary>The hand: pieces follow their fingers, stop at the sides of the scene and don't sink into the ground.</summary>
public sealed partial class PieceDragger : SocketDriver
{
    bool m_HasComplained;

    [SceneData] public partial Dragger? Dragger { get; set; }
    [SceneData] public partial Floorer? Floorer { get; set; }

    public override void UpdateDriver()
    {
        if (!Confiner.Exists() || !Dragger.Exists() || !Floorer.Exists() || Socket is not { } socket)
        {
            if (!m_HasComplained)
                Log.Info($"{Confiner} {Dragger} {Floorer} {Socket}", this);
            m_HasComplained = true;
            return;
        }
        Vector2 boundary = Confiner.CalculateBoundary(0);
        foreach (ISocketable piece in socket.GetContents())
        {
            UpdatePiece(piece, boundary);
            Floorer.ApplyFloorer(piece as IFloorable);
        }
    }

    /// <summary>The boundary is the farthest x to the left and to the right.</summary>
    public void UpdatePiece(ISocketable piece, Vector2 boundary)
    {
        if (MoveableUtil.GetMoveable(piece) is not { } moveable || !Dragger.Exists())
            return;
        Vector2 velocity = Dragger.CalculateDragVelocity(piece, Dragger.Stiffness);
        float next = moveable.Position.X + velocity.X;
        velocity.X += Math.Max(0, boundary.X - next) + Math.Min(boundary.Y - next, 0);
        FloorSegment? pressed = null;
        if (FloorableUtil.GetFloorSegment(piece) is { } floor)
        {
            Vector2 normal = floor.GetFloorAt(moveable.Position.X).Normal;
            if (Vector2.Dot(velocity, normal) is < 0 and float speed)
                (velocity, pressed) = (velocity - speed * normal, floor);
        }
        moveable.Velocity = velocity;
        moveable.ApplyVelocity();
        // It stays on the floor where that falls away, or has moved on with the view.
        FloorableUtil.GetFloorable(piece)?.SnapToFloor(pressed);
        Dragger.DecayGrabOffset(piece);
    }
}
