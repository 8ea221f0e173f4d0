using DezoPlayset.Flooring;

namespace DezoPlayset.Sockets;

/// <summary>Gives the piece on its object to the socket below which it stands when the scene begins, on the floor if there is one.</summary>
public sealed class StartInSocket : Component
{
    protected override void Start()
    {
        if (Find<ISocketable>() is not { } piece || SceneObject.Parent?.FindAbove<Socket>() is not { } socket)
            return;
        socket.Attach(piece);
        FloorableUtil.GetFloorable(piece)?.SnapToFloor(FloorSegment.FindInstance(socket));
    }
}
