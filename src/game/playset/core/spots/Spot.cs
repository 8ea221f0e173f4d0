using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots;

/// <summary>
/// A place made of the sockets on its object and below it: the air, a stretch of ground, a pond. It tells pieces when they come
/// to it and when they leave.
/// </summary>
public partial class Spot : Component
{
    Socket[]? m_Sockets;

    [SceneData] public bool NotifyAttachedDetached { get; set; }

    /// <summary>The sockets of the spot, as they were at the first look, but none that a piece carries: it takes its own along when it leaves.</summary>
    Socket[] Sockets => m_Sockets ??= this.FindAllOwn<Socket>();

    protected override void Enabled()
    {
        if (!NotifyAttachedDetached)
            return;
        foreach (Socket socket in Sockets)
        {
            socket.OnDidAttachInChildren += OnAttachInChildren;
            socket.OnDidDetachInChildren += OnDetachInChildren;
        }
    }

    protected override void Disabled()
    {
        foreach (Socket socket in m_Sockets ?? [])
        {
            socket.OnDidAttachInChildren -= OnAttachInChildren;
            socket.OnDidDetachInChildren -= OnDetachInChildren;
        }
    }

    protected virtual void OnAttachInChildren(Socket socket, ISocketable piece) => Tell(piece, new AttachedMessage(this));
    protected virtual void OnDetachInChildren(Socket socket, ISocketable piece) => Tell(piece, new DetachedMessage(this));

    static void Tell(ISocketable piece, SpotMessage message)
    {
        foreach (SpotMessageRouter router in SpotMessageRouterUtil.GetNestedRouters(piece))
            router.RouteMessage(message);
    }
}
