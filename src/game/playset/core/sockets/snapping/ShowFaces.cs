using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Utils;

namespace DezoPlayset.Sockets;

/// <summary>
/// Keeps pieces from snapping onto places where nobody would see their faces. Whether a place itself is hidden says little about that:
/// somebody tall looks out where a hat is hidden, and is hidden where a hat still shows below a roof.
/// </summary>
public sealed partial class ShowFaces : Component
{
    /// <summary>The one that offers places.</summary>
    [SceneData, Find] public partial SnappingPieceAcceptor? Acceptor { get; set; }

    /// <summary>The main camera unless another is set.</summary>
    [SceneData, FindMain] public partial Camera? Camera { get; set; }

    protected override void Enabled() => Acceptor?.Validation += IsSeen;
    protected override void Disabled() => Acceptor?.Validation -= IsSeen;

    /// <summary>
    /// Whether a place shows the piece and whoever it brings along. They would be cut off where they are hidden, and so thrown out of their
    /// wheelchair or off the toy that carries them.
    /// </summary>
    bool IsSeen(Socket socket, ISocketable piece) =>
        IsSeen(socket, piece, piece) && (StackUtil.FindFace(piece as IPiece) is not { } rider || rider == piece || IsSeen(socket, piece, rider));

    bool IsSeen(Socket socket, ISocketable piece, ISocketable rider)
    {
        Vector2 face = PlaceOfFace(socket, piece, rider);
        return !(face.Y > Camera?.BoundsAtZ(0).Max.Y) && Acceptor?.BlockerMap?.IsBlocked(face, socket.Layer?.Rank ?? 0) != true;
    }

    /// <summary>Where the face of the piece, or of a rider on it, will be in the scene once the piece has snapped.</summary>
    static Vector2 PlaceOfFace(Socket socket, ISocketable piece, ISocketable rider)
    {
        Vector2 now = FaceUtil.GetFace(rider);
        if (SocketSnapper.FindInstance(socket) is not { } snapper || AlignableUtil.GetAnchor(piece, snapper.AnchorType) is not { } anchor
            || MoveableUtil.GetTransform(piece) is not { } body)
            return now;
        (float size, float depth) = socket.Find<HollowTop>()?.Fit(piece) ?? (socket.Scale, snapper.Depth);
        Vector2 face = (body.ToLocalPoint(now.AsVector3()) - body.ToLocalPoint(anchor.Transform.Position)).AsVector2();
        face.Y += snapper.HeightFor(FaceUtil.GetFaceFrom(piece, anchor).Y, depth);
        return socket.Transform.ToScenePoint((face * size / socket.Scale).AsVector3()).AsVector2();
    }
}
