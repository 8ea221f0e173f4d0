namespace DezoPlayset.Sockets;

/// <summary>Takes a step for its socket in every frame of the scene, while it is on.</summary>
public abstract class SocketDriver : SocketCompanion, ISocketDriver
{
    public virtual int DriverPriority => 0;

    public abstract void UpdateDriver();

    protected override void Enabled() => SocketManager.Instance?.AddDriver(this);
    protected override void Disabled() => SocketManager.Instance?.RemoveDriver(this);
}
