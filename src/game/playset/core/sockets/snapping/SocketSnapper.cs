using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Utils.PropertyAttributes;
using DezoUtils;

namespace DezoPlayset.Sockets;

/// <summary>Puts what comes into its socket in place: one of the piece's anchors comes to lie on the socket, and the piece at rest.</summary>
public sealed partial class SocketSnapper : SocketCompanion
{
    public event Action<SocketSnapper, ISocketable>? OnWillSnap;
    public event Action<SocketSnapper, ISocketable>? OnDidSnap;

    /// <summary>The full name of the anchor's class: "DezoPlayset.Core.FootAnchor". Without one, things stay where they come in.</summary>
    [SceneData, Subclass(typeof(AlignableAnchor))] public string AnchorTypeName { get; set; } = "";

    /// <summary>Nothing knocks against anything there.</summary>
    [SceneData] public bool IsSilent { get; set; }

    /// <summary>How far below the socket the anchor comes to lie, seen from the socket: what goes into something is let go above it.</summary>
    [SceneData] public float Depth { get; set; }

    public Type? AnchorType => TypeUtil.GetType(AnchorTypeName);

    public static SocketSnapper? FindInstance(Socket? socket) => FindOf<SocketSnapper>(socket);

    [ListensTo(nameof(Socket))]
    void OnContentAdded(Socket socket, ISocketable piece)
    {
        // Another listener may have moved it on already.
        if (!socket.Contains(piece) || AlignableUtil.GetAlignable(piece) is not { Moveable: { } moveable } alignable)
            return;
        OnWillSnap?.Invoke(this, piece);
        // Its feet would hold on to the floor from which it comes.
        FloorableUtil.GetFloorable(piece)?.ClearFloor();
        moveable.Transform.Rotation = socket.Transform.Rotation;
        alignable.AlignAnchorWithPoint(alignable.GetAnchor(AnchorType), socket.Transform.ToScenePoint(new(0, -Depth, 0)).AsVector2());
        moveable.Velocity = Vector2.Zero;
        OnDidSnap?.Invoke(this, piece);
    }
}
