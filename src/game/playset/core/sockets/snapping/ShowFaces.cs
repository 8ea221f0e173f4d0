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

    bool IsSeen(Socket socket, ISocketable piece)
    {
        Vector2 face = PlaceOfFace(socket, piece);
        return !(face.Y > Camera?.BoundsAtZ(0).Max.Y) && Acceptor?.BlockerMap?.IsBlocked(face, socket.Layer?.Rank ?? 0) != true;
    }

    /// <summary>Where the face will be in the scene once the piece has snapped.</summary>
    static Vector2 PlaceOfFace(Socket socket, ISocketable piece)
    {
        if (SocketSnapper.FindInstance(socket) is not { } snapper || AlignableUtil.GetAnchor(piece, snapper.AnchorType) is not { } anchor)
            return FaceUtil.GetFace(piece);
        (float size, float depth) = socket.Find<HollowTop>()?.Fit(piece) ?? (socket.Scale, snapper.Depth);
        Vector2 face = FaceUtil.GetFaceFrom(piece, anchor);
        face.Y += snapper.HeightFor(face.Y, depth);
        return socket.Transform.ToScenePoint((face * size / socket.Scale).AsVector3()).AsVector2();
    }
}
