using DezoPlayset.Utils;

namespace DezoPlayset.Sockets;

/// <summary>
/// Tells where the ride that begins at its socket ends. While that is out of the picture only fingers put somebody there: whoever
/// fell onto it would be lost from sight.
/// </summary>
public sealed partial class RideExit : SocketCompanion
{
    /// <summary>How far inside the picture the end is at least, so that whoever comes out there can come to a stop.</summary>
    const float Room = 1;

    [SceneData] public partial Transform? Exit { get; set; }

    /// <summary>The main camera unless another is set.</summary>
    [SceneData, FindMain] public partial Camera? Camera { get; set; }

    /// <summary>Returns the exit of the ride that begins at a socket; null for one from which nobody is taken away.</summary>
    public static RideExit? FindInstance(Socket? socket) => FindOf<RideExit>(socket);

    /// <summary>Whether a child sees where the socket takes somebody. Most take them nowhere.</summary>
    public static bool IsSeen(Socket? socket) =>
        FindInstance(socket) is not { Exit: { } exit, Camera: { } camera } || Math.Abs(exit.Position.X - camera.Transform.Position.X) <= camera.BoundsAtZ(0).Extents.X - Room;
}
