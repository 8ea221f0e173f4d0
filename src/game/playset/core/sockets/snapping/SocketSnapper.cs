using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;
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

    /// <summary>Whether pieces come in without a sound, since nothing knocks against anything there.</summary>
    [SceneData] public bool IsSilent { get; set; }

    /// <summary>Whether the place is on the ground, so that whoever stands there has a shadow, and comes there from before it as well as from above.</summary>
    [SceneData] public bool IsOnGround { get; set; }

    /// <summary>How far below the socket the anchor comes to lie, seen from the socket: what goes into something is let go above it.</summary>
    [SceneData] public float Depth { get; set; }

    /// <summary>How high above the socket a face is at least, seen from the socket: whoever is too small to look over what lies before them is lifted.</summary>
    [SceneData] public float Rim { get; set; }

    /// <summary>
    /// How far below the socket something comes to stand that has a seat itself, such as a wheelchair, seen from the socket: whoever sits there
    /// is then as deep in it as others. 0 if it comes in like anything else.
    /// </summary>
    [SceneData] public float SeatDepth { get; set; }

    public Type? AnchorType => TypeUtil.GetType(AnchorTypeName);

    /// <summary>Whether pieces sit there, and don't stand.</summary>
    public bool IsSeat => AnchorType == typeof(ButtAnchor);

    public static SocketSnapper? FindInstance(Socket? socket) => FindOf<SocketSnapper>(socket);

    /// <summary>Where the anchor comes to lie, seen from the socket.</summary>
    /// <param name="face">How high above its anchor the piece has its face.</param>
    /// <param name="depth">In place of <see cref="Depth"/>.</param>
    public float HeightFor(float face, float depth) => Rim > 0 ? Math.Max(Rim - face, -depth) : -depth;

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
        AlignableAnchor? anchor = alignable.GetAnchor(AnchorType);
        bool isSeat = SeatDepth > 0 && FindInstance(PruneUtil.GetNextSocket(socket)) is { IsSeat: true };
        float height = isSeat ? -SeatDepth : HeightFor(anchor is null ? 0 : FaceUtil.GetFaceFrom(piece, anchor).Y, Depth);
        alignable.AlignAnchorWithPoint(anchor, socket.Transform.ToScenePoint(new(0, height, 0)).AsVector2());
        moveable.Velocity = Vector2.Zero;
        OnDidSnap?.Invoke(this, piece);
    }
}
