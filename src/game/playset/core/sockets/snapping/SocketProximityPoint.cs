using DezoPlayset.Core;
using DezoPlayset.Proximity;

namespace DezoPlayset.Sockets;

/// <summary>
/// Lets pieces snap onto its socket, while it is on: it enters the socket in the nearest map above, wherever the socket is
/// carried.
/// </summary>
public sealed partial class SocketProximityPoint : SocketCompanion, IProximityPoint
{
    /// <summary>The body that moves the socket. Unless it is set: the nearest, such as that of the piece that carries the socket.</summary>
    [SceneData, FindAbove] public partial Moveable? Moveable { get; set; }

    public SocketProximityMap? ProximityMap { get => field.OrNull(); private set; }

    public Vector2 Position => (Socket?.Transform ?? Transform).Position.AsVector2();

    public static SocketProximityPoint? FindInstance(Socket? socket) => FindOf<SocketProximityPoint>(socket);

    public void UpdatePoint() => ProximityMap?.UpdatePoint(this);

    public void RefreshProximityMap() => Join(IsOn && Socket is not null ? FindAbove<SocketProximityMap>() : null);

    protected override void Enabled() => RefreshProximityMap();
    protected override void Disabled() => Join(null);

    [ListensTo(nameof(Moveable))]
    void OnDidMove(Moveable moved, Vector2 delta) => UpdatePoint();

    [ListensTo(nameof(Moveable))]
    void OnDidMoveInHierarchy(Moveable moved, Moveable root) => RefreshProximityMap();

    void Join(SocketProximityMap? map)
    {
        if (map != ProximityMap)
            ProximityMap?.RemovePoint(this);
        ProximityMap = map;
        map?.AddPoint(this);
    }
}
