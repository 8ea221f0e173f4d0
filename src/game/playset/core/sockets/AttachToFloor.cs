using DezoPlayset.Flooring;

namespace DezoPlayset.Sockets;

/// <summary>Moves a piece to the socket of the floor on which it lands, or on which it stands already when it comes.</summary>
public sealed class AttachToFloor : SocketWatcher
{
    /// <summary>Moves the piece to the socket of the floor; false for a floor without one.</summary>
    public static bool Attach(object? floor, ISocketable piece)
    {
        if (SocketUtil.GetSocket(floor) is not { } socket)
            return false;
        MakeRoom.FindPlace(socket, piece).Attach(piece);
        return true;
    }

    protected override void Watch(Socket socket, ISocketable piece)
    {
        if (FloorableUtil.GetFloorable(piece) is { } floorable && !Attach(floorable.CurrentFloor, piece))
            floorable.OnDidApplyFloor += OnDidApplyFloor;
    }

    protected override void Unwatch(Socket socket, ISocketable piece) => FloorableUtil.GetFloorable(piece)?.OnDidApplyFloor -= OnDidApplyFloor;

    void OnDidApplyFloor(Floorable floorable, FloorPoint point)
    {
        // It may have jumped off again already.
        if (floorable.CurrentFloor == point.Floor && floorable.FindAbove<ISocketable>() is { } piece)
            Attach(point.Floor, piece);
    }
}
