namespace DezoPlayset.Sockets;

// How things come and go. Whoever listens may move them on at once: the notices that are still due then follow all the same,
// so a listener that keeps something in mind first asks whether the socket still holds the thing.
partial class Socket
{
    public event Action<Socket, ISocketable>? OnWillAttach;

    /// <summary>Raised between <see cref="OnWillAttach"/> and <see cref="OnDidAttach"/>: whoever puts the piece in place does it here.</summary>
    public event Action<Socket, ISocketable>? OnContentAdded;
    public event Action<Socket, ISocketable>? OnDidAttach;
    public event Action<Socket, ISocketable>? OnWillDetach;
    public event Action<Socket, ISocketable>? OnDidDetach;

    // Raised on the socket itself and on every one above it, with the socket where it happens.
    public event Action<Socket, ISocketable>? OnWillAttachInChildren;
    public event Action<Socket, ISocketable>? OnDidAttachInChildren;
    public event Action<Socket, ISocketable>? OnWillDetachInChildren;
    public event Action<Socket, ISocketable>? OnDidDetachInChildren;

    /// <summary>Takes the piece over from the socket that holds it. It stays where it is seen, and lies in front of the others.</summary>
    public void Attach(ISocketable piece)
    {
        if (SocketableUtil.GetSocketable(piece) is not { } socketable || Contains(piece))
            return;
        if (Transform.IsPartOf(socketable.Transform))
        {
            Log.Warning($"'{Name}' is part of '{socketable.Name}' and can't hold it.", this);
            return;
        }
        socketable.Socket?.Detach(piece);
        // A listener may have sent the piece elsewhere, here and wherever it is asked again below.
        if (socketable.Socket is { } other && other.Contains(piece))
            return;

        socketable.NotifyWillAttach(this);
        OnWillAttach?.Invoke(this, piece);
        for (Socket? at = this; at is not null; at = at.ParentSocket)
            at.OnWillAttachInChildren?.Invoke(this, piece);
        if (socketable.Socket != this || Contains(piece))
            return;

        Contents = Contents.Add(piece);
        AddToTotals(piece, 1);
        MoveTo(Transform, socketable);
        if (socketable.Layer is { } layer)
            Layer?.Add(layer);
        OnContentAdded?.Invoke(this, piece);

        socketable.NotifyDidAttach(this);
        OnDidAttach?.Invoke(this, piece);
        for (Socket? at = this; at is not null; at = at.ParentSocket)
            at.OnDidAttachInChildren?.Invoke(this, piece);
    }

    /// <summary>Lets the piece go to the root of the scene.</summary>
    public void Detach(ISocketable piece)
    {
        if (!Contains(piece) || SocketableUtil.GetSocketable(piece) is not { } socketable)
            return;
        socketable.NotifyWillDetach(this);
        OnWillDetach?.Invoke(this, piece);
        for (Socket? at = this; at is not null; at = at.ParentSocket)
            at.OnWillDetachInChildren?.Invoke(this, piece);
        if (!Contains(piece))
            return;

        Contents = Contents.Remove(piece);
        AddToTotals(piece, -1);
        if (socketable.Socket is null)
        {
            MoveTo(null, socketable);
            if (socketable.Layer is { } layer)
                Layer?.Remove(layer);
        }

        socketable.NotifyDidDetach(this);
        OnDidDetach?.Invoke(this, piece);
        for (Socket? at = this; at is not null; at = at.ParentSocket)
            at.OnDidDetachInChildren?.Invoke(this, piece);
    }

    /// <summary>Removes a piece that is destroyed while it is in the socket. Nobody is told.</summary>
    internal void Forget(Socketable socketable)
    {
        foreach (ISocketable piece in Contents)
        {
            if (piece.Socketable != socketable)
                continue;
            Contents = Contents.Remove(piece);
            AddToTotals(piece, -1);
            return;
        }
    }

    static void MoveTo(Transform? parent, Socketable socketable)
    {
        if (socketable.Moveable is { } moveable)
            moveable.SetParent(parent);
        else
            socketable.Transform.SetParent(parent);
        socketable.Transform.LocalScale = Vector3.One;
        socketable.Transform.LocalRotation = Quaternion.Identity;
    }

    void AddToTotals(ISocketable piece, int sign)
    {
        int count = sign * (1 + SocketUtil.GetNestedChildCount(piece));
        float mass = sign * (piece.Mass + SocketUtil.GetNestedChildMass(piece));
        for (Socket? at = this; at is not null; at = at.ParentSocket)
        {
            at.NestedChildCount += count;
            at.NestedChildMass += mass;
        }
    }
}
