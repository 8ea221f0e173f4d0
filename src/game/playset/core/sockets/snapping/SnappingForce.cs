using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>
/// Turns the jump of a piece that snaps into place into a push, the stronger the farther it jumped and the more now weighs on
/// its socket. What a platform, a vehicle or a machine does with the push is its own business.
/// </summary>
public sealed partial class SnappingForce : Component
{
    Socket[]? m_Sockets;

    /// <summary>Raised with the push and the place of the socket that it acts on.</summary>
    public event Action<Vector2, Vector2>? OnForceAt;
    public event Action<Vector2, Socket>? OnForceAtSocket;

    /// <summary>The strongest push; 0 is no limit.</summary>
    [SceneData] public float ForceClamp { get; set; }

    /// <summary>The sockets on its object and below it, as they were at the first look, but none that a piece carries.</summary>
    public IReadOnlyList<Socket> Sockets => m_Sockets ??= this.FindAllOwn<Socket>();

    public Vector2 AttachedFromPosition { get; private set; }

    protected override void Enabled()
    {
        foreach (Socket socket in Sockets)
        {
            socket.OnWillAttachInChildren += OnWillAttach;
            socket.OnDidAttachInChildren += OnDidAttach;
        }
    }

    protected override void Disabled()
    {
        foreach (Socket socket in Sockets)
        {
            socket.OnWillAttachInChildren -= OnWillAttach;
            socket.OnDidAttachInChildren -= OnDidAttach;
        }
    }

    void OnWillAttach(Socket socket, ISocketable piece) => AttachedFromPosition = MoveableUtil.GetMoveable(piece)?.Position ?? default;

    void OnDidAttach(Socket socket, ISocketable piece)
    {
        if (!socket.Contains(piece) || MoveableUtil.GetMoveable(piece) is not { } moveable)
            return;
        Vector2 force = socket.NestedChildMass * (moveable.Position - AttachedFromPosition);
        if (ForceClamp > 0 && force.Length() > ForceClamp)
            force = Vector2.Normalize(force) * ForceClamp;
        // What stands on a stack pushes what the stack stands on.
        if (SocketableUtil.GetSocketable(piece)?.Root.Socket is not { } root)
            return;
        OnForceAt?.Invoke(force, root.Position);
        OnForceAtSocket?.Invoke(force, root);
    }
}

/// <summary>Hands the pushes of a <see cref="SnappingForce"/> to a body.</summary>
public sealed partial class SnappingForceRouter : Component
{
    [SceneData] public partial SnappingForce? SnappingForce { get; set; }
    [SceneData] public partial IForceable? Target { get; set; }

    [ListensTo(nameof(SnappingForce))]
    void OnForceAt(Vector2 force, Vector2 position) => Target?.ApplyForce(force);
}

/// <summary>Tips a body to the side on which something snaps onto it.</summary>
public sealed partial class SnappingTorque : Component
{
    [SceneData, Find] public partial SnappingForce? SnappingForce { get; set; }
    [SceneData] public partial ITorqueable? Target { get; set; }

    /// <summary>How much each push twists the body, for each unit between its place and the middle of this object.</summary>
    [SceneData] public float Strength { get; set; } = 1;

    [ListensTo(nameof(SnappingForce))]
    void OnForceAt(Vector2 force, Vector2 position) =>
        Target?.ApplyTorque(Strength * FloorSegment.Cross(position - Transform.Position.AsVector2(), force));
}
