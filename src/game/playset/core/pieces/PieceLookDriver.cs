using DezoPlayset.Sockets;

namespace DezoPlayset.Pieces;

/// <summary>Changes what is seen of a piece, a step in every frame, once its socket has moved it.</summary>
public abstract class PieceLookDriver : Component, ISocketDriver
{
    public int DriverPriority => -1;

    public abstract void UpdateDriver();

    protected override void Enabled() => SocketManager.Instance?.AddDriver(this);
    protected override void Disabled() => SocketManager.Instance?.RemoveDriver(this);
}
