using System.Collections.Immutable;
using DezoCore.Depth;

namespace DezoPlayset.Sockets;

/// <summary>
/// A place that holds things, each of which lives in one socket at a time. What it holds can carry a socket, too: the totals
/// and the events "in children" reach up through all of them.
/// </summary>
public sealed partial class Socket : Component
{
    const float MIN_SCALE = 0.01f;

    Cached<ISocket> m_Owner;

    /// <summary>All that the socket holds, in the order in which it came.</summary>
    public ImmutableArray<ISocketable> Contents { get; private set; } = [];

    public int Count => Contents.Length;
    public bool IsEmpty => Contents.IsEmpty;

    /// <summary>How many things are held here and by what is held here, at any depth.</summary>
    public int NestedChildCount { get; private set; }

    public float NestedChildMass { get; private set; }

    /// <summary>The socket that holds the object that carries this one.</summary>
    public Socket? ParentSocket => Socketable?.Socket;

    public Socket RootSocket
    {
        get
        {
            Socket at = this;
            while (at.ParentSocket is { } parent)
                at = parent;
            return at;
        }
    }

    /// <summary>The object that carries this socket; a fixed place of the scene has none.</summary>
    public ISocket? Owner => m_Owner.Get(this, static socket => socket.FindAbove<ISocket>() is { } nearest && nearest.Socket == socket ? nearest : null);

    public Socketable? Socketable => SocketableUtil.GetSocketable(Owner);

    [Find] public partial Layer? Layer { get; }

    public Vector2 Position => Transform.Position.AsVector2();

    /// <summary>The size of the socket, which all that it holds takes on.</summary>
    public float Scale
    {
        get => Transform.LocalScale.X;
        set => Transform.LocalScale = new(Math.Max(MIN_SCALE, value), Math.Max(MIN_SCALE, value), 1);
    }

    /// <summary>Returns what the socket holds, for walks during which things may come and go: the answer stays as it is.</summary>
    public ImmutableArray<ISocketable> GetContents() => Contents;

    public ISocketable? GetFirstContent() => IsEmpty ? null : Contents[0];

    public bool Contains(ISocketable piece) => Contents.Contains(piece);
}
