using DezoPlayset.Core;

namespace DezoPlayset.Sockets;

/// <summary>
/// Lets only so many pieces stand on its socket, one on the other. Those above fall, and nothing snaps onto a full stack. The
/// socket that it looks after is the lowest; what that one itself stands on isn't counted.
/// </summary>
public sealed partial class PruneStackSize : Component
{
    /// <summary>The socket for those that fall. Unless it is set: the air.</summary>
    [SceneData] public partial Socket? Destination { get; set; }
    [SceneData, FindAbove] public partial Socket? StackBase { get; set; }
    [SceneData] public int MaxSize { get; set; } = 1;

    /// <summary>The speed with which those that fall tip over, to either side.</summary>
    [SceneData] public float TippingSpeed { get; set; }

    [ListensTo(nameof(StackBase))]
    void OnDidAttachInChildren(Socket socket, ISocketable piece)
    {
        Prune(StackBase, 1);
        for ((Socket? at, int level) = (PruneUtil.GetNextSocket(StackBase), 1); at is not null; at = PruneUtil.GetNextSocket(at), level++)
        {
            if (level >= MaxSize)
                SocketProximityPoint.FindInstance(at)?.IsEnabled = false;
        }
    }

    /// <summary>Lets things snap again onto what leaves a full stack.</summary>
    [ListensTo(nameof(StackBase))]
    void OnWillDetachInChildren(Socket socket, ISocketable piece)
    {
        for (Socket? at = SocketUtil.GetSocket(piece); at is not null; at = PruneUtil.GetNextSocket(at))
            SocketProximityPoint.FindInstance(at)?.IsEnabled = true;
    }

    void Prune(Socket? socket, int level)
    {
        for (Socket? at = PruneUtil.GetNextSocket(socket); at is not null; at = PruneUtil.GetNextSocket(at), level++)
        {
            if (level < MaxSize || !PruneUtil.CanDetachContents(at, StackBase))
                continue;
            DetachContents(at);
            return;
        }
    }

    void DetachContents(Socket socket)
    {
        foreach (ISocketable piece in socket.GetContents())
        {
            if ((Destination ?? SocketManager.Instance?.AirSocket) is not { } destination)
            {
                Log.Error("PruneStackSize: Missing destination socket", SceneObject);
                continue;
            }
            destination.Attach(piece);
            if (TippingSpeed > 0)
                MoveableUtil.GetMoveable(piece)?.Velocity += new Vector2(Chance.Happens(0.5f) ? TippingSpeed : -TippingSpeed, TippingSpeed);
        }
    }
}
