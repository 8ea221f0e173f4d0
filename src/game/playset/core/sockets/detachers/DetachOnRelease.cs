using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Sockets;

/// <summary>Makes a socket a hand: it holds a piece only as long as a finger does.</summary>
public sealed partial class DetachOnRelease : Detacher
{
    [SceneData] public Moveable? PanningMoveable { get; set; }

    protected override void Watch(Socket socket, ISocketable piece)
    {
        if (GrabbableUtil.IsGrabbed(piece))
            GrabbableUtil.AddReleaseAction(piece, OnRelease);
        else
            Detach(socket, piece);
    }

    protected override void Unwatch(Socket socket, ISocketable piece) => GrabbableUtil.RemoveReleaseAction(piece, OnRelease);

    void OnRelease(Grabbable grabbable, Touch touch)
    {
        if (Socket is { } socket && GetPiece(grabbable) is { } piece)
            Detach(socket, piece);
    }
}
