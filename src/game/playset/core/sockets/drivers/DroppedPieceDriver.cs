using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Panning;
using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>The air: pieces fall, bounce off the sides of the scene and land. What has left the screen comes down sooner.</summary>
public sealed partial class DroppedPieceDriver : SocketDriver
{
    [SceneData] public partial Confiner? Confiner { get; set; }
    [SceneData] public partial Dropper? Dropper { get; set; }
    [SceneData] public partial Floorer? Floorer { get; set; }

    /// <summary>The part of the speed that is left after a bounce.</summary>
    [SceneData] public float BoundaryBounciness { get; set; }

    /// <summary>The part of the speed that a piece off the screen loses in each step.</summary>
    [SceneData] public float OffscreenFriction { get; set; }

    /// <summary>Added gravity beyond the sides of the screen, as a multiple of the usual one.</summary>
    [SceneData] public float OffscreenGravityScale { get; set; }

    /// <summary>Knows what is off the screen; without one, nothing counts as that.</summary>
    [SceneData, Find] public partial TossedPieceDiscarder? Discarder { get; set; }

    public override void UpdateDriver()
    {
        if (!Confiner.Exists() || !Dropper.Exists() || !Floorer.Exists() || Socket is not { } socket)
            return;
        Vector2 boundary = Confiner.CalculateBoundary(0);
        foreach (ISocketable held in socket.GetContents())
        {
            if (held is not IPiece piece || piece.Moveable.OrNull() is not { } moveable)
                continue;
            Discarder?.ShouldDiscardPiece(piece);
            Confiner.ApplyConfiner(piece, boundary, BoundaryBounciness);
            Dropper.ApplyDropper(piece);
            // Somebody has caught it on its way, such as a pond.
            if (!socket.Contains(piece))
                continue;
            if (Discarder is { } discarder)
                SlowDownOffscreen(piece, moveable, discarder);
            Floorer.ApplyFloorer(piece);
        }
    }

    void SlowDownOffscreen(IPiece piece, Moveable moveable, TossedPieceDiscarder discarder)
    {
        if (discarder.IsOffscreenSide(piece))
        {
            moveable.Velocity *= new Vector2(1 - OffscreenFriction, 1);
            Dropper.ApplyDropForce(piece, OffscreenGravityScale * Dropper!.Gravity);
        }
        else if (moveable.Velocity.Y > 0 && discarder.IsOffscreenTop(piece))
        {
            moveable.Velocity *= new Vector2(1, 1 - OffscreenFriction);
        }
    }
}
