using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Panning;

namespace DezoPlayset.Sockets;

/// <summary>The hand: pieces follow their fingers, stop at the sides of the scene and don't sink into the ground.</summary>
public sealed partial class PieceDragger : SocketDriver
{
    bool m_HasComplained;

    [SceneData] public partial Confiner? Confiner { get; set; }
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

    /// <summary>Moves a piece after its finger for one step. The boundary is the farthest x to the left and to the right.</summary>
    public void UpdatePiece(ISocketable piece, Vector2 boundary)
    {
        if (MoveableUtil.GetMoveable(piece) is not { } moveable || !Dragger.Exists())
            return;
        Vector2 velocity = Dragger.CalculateDragVelocity(piece, Dragger.Stiffness);
        float next = moveable.Position.X + velocity.X;
        velocity.X += Math.Max(0, boundary.X - next) + Math.Min(boundary.Y - next, 0);
        Floorable? floorable = FloorableUtil.GetFloorable(piece);
        FloorSegment? floor = floorable?.CurrentFloor as FloorSegment;
        if (floor is not null)
        {
            Vector2 normal = floor.GetFloorAt(moveable.Position.X).Normal;
            float speed = Vector2.Dot(velocity, normal);
            velocity -= Math.Min(speed, 0) * normal;
            // Pressed down it stays on the floor where that falls away, or has moved on with the view.
            floorable!.KeepsToFloor = speed < 0;
        }
        moveable.Velocity = velocity;
        moveable.ApplyVelocity();
        if (floorable is { KeepsToFloor: true })
        {
            floorable.SnapToFloor(floorable.CurrentFloor);
            floorable.KeepsToFloor = false;
        }
        Dragger.DecayGrabOffset(piece);
    }
}
