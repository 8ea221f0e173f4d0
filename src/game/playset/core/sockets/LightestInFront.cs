namespace DezoPlayset.Sockets;

/// <summary>Lets small things stand in front of large ones, so that none is ever lost behind another.</summary>
public sealed class LightestInFront : SocketWatcher
{
    protected override void Watch(Socket socket, ISocketable piece)
    {
        if (SocketableUtil.GetSocketable(piece)?.Layer is not { } layer)
            return;
        int heavier = 0;
        foreach (ISocketable other in socket.Contents)
            heavier += other != piece && other.Mass >= piece.Mass ? 1 : 0;
        socket.Layer?.Insert(heavier, layer);
    }
}
