using DezoPlayset.Core;
using DezoPlayset.Flooring;

namespace DezoPlayset.Sockets;

/// <summary>
/// Lets go of the floor on which a piece stands when it comes, so that a finger can carry it down from a table as well as up.
/// On the floor of the floorer it stays: nothing goes below that.
/// </summary>
public sealed partial class LiftFromFloor : SocketWatcher
{
    /// <summary>Enough to count as lifted, and too little to be seen.</summary>
    const float Lift = 0.001f;

    [SceneData] public Floorer? Floorer { get; set; }

    protected override void Watch(Socket socket, ISocketable piece)
    {
        if (FloorableUtil.GetFloorable(piece)?.CurrentFloor is { } floor && floor != Floorer.OrNull()?.GetFloor(piece))
            MoveableUtil.GetMoveable(piece)?.Position += new Vector2(0, Lift);
    }
}
