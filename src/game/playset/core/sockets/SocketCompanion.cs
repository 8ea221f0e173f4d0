using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>Does something for a socket: the one that the scene names or else the nearest, on its own object or above it.</summary>
public abstract partial class SocketCompanion : Component
{
    [SceneData, FindAbove] public partial Socket? Socket { get; set; }

    /// <summary>
    /// Finds the first companion of this kind that belongs to the socket, on its object or below it. Pieces in the socket have their own,
    /// and so have other sockets there.
    /// </summary>
    protected static T? FindOf<T>(Socket? socket) where T : SocketCompanion =>
        socket.Exists() ? socket.FindOwn<T, Socket>(socket, static (found, socket) => found.Socket == socket) : null;
}

/// <summary>Looks after each piece that the socket holds, for as long as it is there and the companion is on.</summary>
public abstract partial class SocketWatcher : SocketCompanion
{
    protected virtual void Watch(Socket socket, ISocketable piece) { }

    /// <summary>Stops looking after a piece. It is also called for one that wasn't watched.</summary>
    [ListensTo(nameof(Socket), nameof(Socket.OnDidDetach))]
    protected virtual void Unwatch(Socket socket, ISocketable piece) { }

    protected override void Enabled()
    {
        if (Socket is not { } socket)
            return;
        foreach (ISocketable piece in socket.GetContents())
            OnDidAttach(socket, piece);
    }

    protected override void Disabled()
    {
        if (Socket is not { } socket)
            return;
        foreach (ISocketable piece in socket.GetContents())
            Unwatch(socket, piece);
    }

    [ListensTo(nameof(Socket))]
    void OnDidAttach(Socket socket, ISocketable piece)
    {
        // Another listener may have moved it on, or back, already.
        if (!socket.Contains(piece))
            return;
        Unwatch(socket, piece);
        Watch(socket, piece);
    }
}
