using DezoPlayset.Core;
using DezoPlayset.Panning;
using DezoPlayset.Parallax;
using DezoPlayset.Pieces;
using DezoPlayset.Utils;

namespace DezoPlayset.Sockets;

/// <summary>Lets the top of a stack fall off when it is carried out of the picture: the stack goes up with whoever carries it, when a sleeper gets up or a see-saw tips.</summary>
public sealed partial class PruneRisenStack : SocketDriver
{
    /// <summary>How far above the picture a face can be before its piece falls off, in scene units: everybody sways up and down that much all the time.</summary>
    const float Sway = 0.15f;

    /// <summary>The speed with which a piece falls off, to either side.</summary>
    [SceneData] public float TippingSpeed { get; set; } = 0.05f;

    /// <summary>The main camera unless another is set.</summary>
    [SceneData, FindMain] public partial Camera? Camera { get; set; }

    /// <summary>How high the view can go. Without them, it stays where it is.</summary>
    [SceneData] public partial TiltBounds? Bounds { get; set; }

    [FindAbove] partial ParallaxProjector? Scenery { get; }

    public override void UpdateDriver()
    {
        if (Socket is not { IsEmpty: false } place || Camera is not { } camera)
            return;
        float top = camera.BoundsAtZ(0).Max.Y + (Bounds?.ViewMarginUp ?? 0) + (Scenery?.Transform.Position.Y ?? 0) + Sway;
        foreach (ISocketable piece in place.GetContents())
        {
            for (Socket? at = SocketUtil.GetSocket(piece); at is { IsEmpty: false }; at = PruneUtil.GetNextSocket(at))
            {
                if (at.GetFirstContent() is not { } rider || FaceUtil.GetFace(rider).Y <= top || !PruneUtil.CanDetachContents(at, place))
                    continue;
                SocketManager.Instance?.AirSocket?.Attach(rider);
                MoveableUtil.GetMoveable(rider)?.Velocity += new Vector2(Chance.Happens(0.5f) ? TippingSpeed : -TippingSpeed, 0);
                return;
            }
        }
    }
}
