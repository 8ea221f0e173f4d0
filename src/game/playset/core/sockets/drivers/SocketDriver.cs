using DezoPlayset.Panning;

namespace DezoPlayset.Sockets;

/// <summary>Moves what its socket holds, a step in every frame of the scene, within the reach of the view.</summary>
public abstract partial class SocketDriver : SocketCompanion, ISocketDriver
{
    [SceneData] public partial Confiner? Confiner { get; set; }

    public int DriverPriority => 0;

    public abstract void UpdateDriver();

    protected override void Enabled() => SocketManager.Instance?.AddDriver(this);
    protected override void Disabled() => SocketManager.Instance?.RemoveDriver(this);
}
