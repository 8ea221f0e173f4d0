using DezoPlayset.Flooring;

namespace DezoPlayset.Sockets;

/// <summary>
/// Lets go of the floor on which a piece stands when it comes, so that a finger can carry it down from a table as well as up.
/// On the floor of the floorer it stays: nothing goes below that.
/// </summary>
public sealed partial class LiftFromFloor : SocketWatcher
{
    [SceneData] public partial Floorer? Floorer { get; set; }

    protected override void Watch(Socket socket, ISocketable piece)
    {
        if (FloorableUtil.GetFloorable(piece) is { } floorable && floorable.CurrentFloor != Floorer?.GetFloor(piece))
            floorable.ClearFloor();
    }
}
