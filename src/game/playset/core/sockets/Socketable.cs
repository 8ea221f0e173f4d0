using DezoCore.Depth;
using DezoPlayset.Core;

namespace DezoPlayset.Sockets;

/// <summary>Lets its object live in a socket. Beside it belong a body and a layer of depth.</summary>
public sealed partial class Socketable : Component
{
    public event Action<Socket, Socketable>? OnWillAttach;
    public event Action<Socket, Socketable>? OnDidAttach;
    public event Action<Socket, Socketable>? OnWillDetach;
    public event Action<Socket, Socketable>? OnDidDetach;

    /// <summary>The socket that holds the object now.</summary>
    public Socket? Socket
    {
        get => field.OrNull();
        set;
    }

    [Find] public partial Layer? Layer { get; }
    [Find] public partial Moveable? Moveable { get; }

    /// <summary>The lowest of the stack that it is part of.</summary>
    public Socketable Root
    {
        get
        {
            Socketable at = this;
            while (at.Socket?.Socketable is { } below)
                at = below;
            return at;
        }
    }

    // Called by the socket, which decides about the order.

    internal void NotifyWillAttach(Socket socket)
    {
        Socket? before = Socket;
        OnWillAttach?.Invoke(socket, this);
        if (Socket == before)
            Socket = socket;
    }

    internal void NotifyDidAttach(Socket socket) => OnDidAttach?.Invoke(socket, this);

    internal void NotifyWillDetach(Socket socket)
    {
        OnWillDetach?.Invoke(socket, this);
        if (Socket == socket)
            Socket = null;
    }

    internal void NotifyDidDetach(Socket socket) => OnDidDetach?.Invoke(socket, this);

    protected override void Destroyed() => Socket?.Forget(this);
}

public static class SocketableUtil
{
    public static Socketable? GetSocketable(object? item) => (item.OrNull() as ISocketable)?.Socketable.OrNull();
}

public static class SocketUtil
{
    public static Socket? GetSocket(object? item) => (item.OrNull() as ISocket)?.Socket.OrNull();
    public static int GetNestedChildCount(object? item) => GetSocket(item)?.NestedChildCount ?? 0;
    public static float GetNestedChildMass(object? item) => GetSocket(item)?.NestedChildMass ?? 0;
}
