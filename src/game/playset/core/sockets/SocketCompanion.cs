namespace DezoPlayset.Sockets;

/// <summary>Does something for a socket: the one that the scene names or else the nearest, on its own object or above it.</summary>
public abstract partial class SocketCompanion : Component
{
    [SceneData]
    public Socket? Socket
    {
        get => field = field.OrNull() ?? FindAbove<Socket>();
        set;
    }
}

/// <summary>Looks after each piece that the socket holds, for as long as it is there and the companion is on.</summary>
public abstract class SocketWatcher : SocketCompanion
{
    Socket? m_Watched;

    protected virtual void Watch(Socket socket, ISocketable piece) { }

    /// <summary>Also for a piece that wasn't watched.</summary>
    protected virtual void Unwatch(Socket socket, ISocketable piece) { }

    protected override void Enabled()
    {
        if ((m_Watched = Socket) is not { } socket)
            return;
        socket.OnDidAttach += OnDidAttach;
        socket.OnDidDetach += Unwatch;
        foreach (ISocketable piece in socket.GetContents())
            OnDidAttach(socket, piece);
    }

    protected override void Disabled()
    {
        if (m_Watched.OrNull() is not { } socket)
            return;
        socket.OnDidAttach -= OnDidAttach;
        socket.OnDidDetach -= Unwatch;
        foreach (ISocketable piece in socket.GetContents())
            Unwatch(socket, piece);
    }

    void OnDidAttach(Socket socket, ISocketable piece)
    {
        // Another listener may have moved it on, or back, already.
        if (!socket.Contains(piece))
            return;
        Unwatch(socket, piece);
        Watch(socket, piece);
    }
}
