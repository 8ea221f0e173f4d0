using DezoPlayset.Core;

namespace DezoPlayset.Sockets;

/// <summary>Takes pieces out of its socket when a finger asks for it.</summary>
public abstract class Detacher : SocketWatcher
{
    /// <summary>Takes the piece out and sends it where the acceptors say.</summary>
    public virtual void Detach(Socket socket, ISocketable piece) => DetacherUtil.Detach(socket, piece);

    protected static ISocketable? GetPiece(Grabbable grabbable) => grabbable.FindAbove<ISocketable>();
}

public static class DetacherUtil
{
    /// <summary>Takes a piece out of its socket and gives it to the one that the acceptors choose.</summary>
    public static void Detach(Socket socket, ISocketable piece)
    {
        socket.Detach(piece);
        if (SocketManager.Instance is not { } manager)
            return;
        if (manager.FindAcceptingSocket(piece) is { } next)
        {
            next.Attach(piece);
            return;
        }
        // In no socket, no finger could ever move it again.
        Log.Warning($"No acceptor takes '{MoveableUtil.GetTransform(piece)?.Name}' out of '{socket.Name}'; it falls.", piece);
        manager.AirSocket?.Attach(piece);
    }
}
