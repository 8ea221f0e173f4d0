using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Sockets;

/// <summary>Makes a socket a hand: it holds a piece only as long as a finger does.</summary>
public sealed partial class DetachOnRelease : Detacher
{
    [SceneData] public partial Moveable? PanningMoveable { get; set; }

    protected override void Watch(Socket socket, ISocketable piece)
    {
        if (GrabbableUtil.IsGrabbed(piece))
            base.Watch(socket, piece);
        else
            Detach(socket, piece);
    }

    protected override void OnPieceRelease(Socket socket, ISocketable piece, Grabbable grabbable, Touch touch) => Detach(socket, piece);
}
