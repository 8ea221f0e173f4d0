using DezoPlayset.Core;
using DezoPlayset.Utils;

namespace DezoPlayset.Sockets;

/// <summary>Slows down what is thrown out of the picture, so that it comes down at that side, where a child still sees it. The view doesn't follow.</summary>
public sealed partial class StayInSight : SocketDriver
{
    /// <summary>The part of the way to the side that a piece can go in a step: it comes to a stop there, and does not hit a wall.</summary>
    const float Ease = 0.5f;

    /// <summary>The main camera unless another is set.</summary>
    [SceneData, FindMain] public partial Camera? Camera { get; set; }

    /// <summary>How far inside the sides of the picture pieces stop, in scene units.</summary>
    [SceneData] public float Inset { get; set; }

    /// <summary>The speed that a piece always keeps, so that those who stand at the side can still make room for others.</summary>
    [SceneData] public float LeastSpeed { get; set; }

    /// <summary>Lets it slow pieces down before they are moved, but after they have pushed each other.</summary>
    public override int DriverPriority => 1;

    public override void UpdateDriver()
    {
        if (Socket is not { IsEmpty: false } socket || Camera?.BoundsAtZ(0) is not { } seen)
            return;
        foreach (ISocketable piece in socket.GetContents())
        {
            // Whatever goes on out there is none of its business.
            if (MoveableUtil.GetMoveable(piece) is not { } moveable || moveable.Position.X < seen.Min.X || moveable.Position.X > seen.Max.X)
                continue;
            Vector2 velocity = moveable.Velocity;
            float left = moveable.Position.X - seen.Min.X - Inset, right = seen.Max.X - Inset - moveable.Position.X;
            float speed = Math.Clamp(velocity.X, -Math.Max(left * Ease, LeastSpeed), Math.Max(right * Ease, LeastSpeed));
            if (speed != velocity.X)
                moveable.Velocity = velocity with { X = speed };
        }
    }
}
