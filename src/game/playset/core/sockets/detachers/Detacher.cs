using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Sockets;

/// <summary>Takes pieces out of its socket when a finger asks for it.</summary>
public abstract class Detacher : SocketWatcher
{
    /// <summary>Takes the piece out and sends it where the acceptors say.</summary>
    public virtual void Detach(Socket socket, ISocketable piece) => DetacherUtil.Detach(socket, piece);

    protected virtual void OnPieceGrab(Socket socket, ISocketable piece, Grabbable grabbable, Touch touch) { }
    protected virtual void OnPieceRelease(Socket socket, ISocketable piece, Grabbable grabbable, Touch touch) { }

    protected override void Watch(Socket socket, ISocketable piece)
    {
        GrabbableUtil.AddGrabAction(piece, HearGrab);
        GrabbableUtil.AddReleaseAction(piece, HearRelease);
    }

    protected override void Unwatch(Socket socket, ISocketable piece)
    {
        GrabbableUtil.RemoveGrabAction(piece, HearGrab);
        GrabbableUtil.RemoveReleaseAction(piece, HearRelease);
    }

    void HearGrab(Grabbable grabbable, Touch touch)
    {
        if (Socket is { } socket && grabbable.FindAbove<ISocketable>() is { } piece)
            OnPieceGrab(socket, piece, grabbable, touch);
    }

    void HearRelease(Grabbable grabbable, Touch touch)
    {
        if (Socket is { } socket && grabbable.FindAbove<ISocketable>() is { } piece)
            OnPieceRelease(socket, piece, grabbable, touch);
    }
}

public static class DetacherUtil
{
    /// <summary>Takes a piece out of its socket and gives it to the one that the acceptors choose.</summary>
    public static void Detach(Socket socket, ISocketable piece)
    {
        socket.Detach(piece);
        Attach(piece);
    }

    /// <summary>Gives a piece that is in no socket to the given one or, without one, to the one that the acceptors choose.</summary>
    public static void Attach(ISocketable piece, Socket? socket = null)
    {
        if ((socket ?? SocketManager.Instance?.FindAcceptingSocket(piece)) is { } next)
        {
            next.Attach(piece);
        }
        else if (SocketManager.Instance is { } manager)
        {
            // In no socket, no finger could ever move it again.
            Log.Warning($"No acceptor takes '{MoveableUtil.GetTransform(piece)?.Name}'; it falls.", piece);
            manager.AirSocket?.Attach(piece);
        }
    }

    /// <summary>Takes the lowest of those who stand on a piece off it, so that they can stay where the piece leaves.</summary>
    public static ISocketable? LiftRider(object? piece)
    {
        Socket? top = SocketUtil.GetSocket(piece);
        ISocketable? rider = top?.GetFirstContent();
        if (rider is not null)
            top!.Detach(rider);
        return rider;
    }

    /// <summary>
    /// Sends those who stand on a piece that leaves play to other places, so that they stay in play. The piece has to leave its own socket
    /// before, or they would snap onto it again.
    /// </summary>
    public static void DetachRiders(object? piece)
    {
        if (SocketUtil.GetSocket(piece) is not { } top)
            return;
        foreach (ISocketable rider in top.GetContents())
            Detach(top, rider);
    }
}
