using DezoPlayset.Core;
using DezoTouch;

namespace DezoPlayset.Sockets;

/// <summary>
/// The top of something open, such as a crate: whoever has a seat above its feet goes in and looks out. Everything else stands on the rim, or
/// lies below it if there is an opening for that.
/// </summary>
public sealed partial class HollowTop : SocketCompanion
{
    const float SmallestSeat = 0.01f;

    [SceneData, Find] public partial SocketSnapper? Snapper { get; set; }

    /// <summary>How far it is from the rim to the bottom, in the scene. Who is smaller stands higher, so that the head looks out.</summary>
    [SceneData] public float Depth { get; set; }

    /// <summary>The size that whoever goes in has there, as a part of the usual one.</summary>
    [SceneData] public float Size { get; set; } = 1;

    /// <summary>How wide the opening is, in scene units: only what is wider stands on the rim. 0 if nothing lies below that.</summary>
    [SceneData] public float Opening { get; set; }

    /// <summary>How high the rim is above what lies in the opening, in scene units.</summary>
    [SceneData] public float Rim { get; set; }

    /// <summary>How large the piece is there, and how far below the rim it comes to stand, seen from itself.</summary>
    public (float Size, float Depth) Fit(ISocketable piece)
    {
        bool goesIn = AlignableUtil.GetAnchor<ButtAnchor>(piece) is { } seat && AlignableUtil.GetAnchor<FootAnchor>(piece) is { } feet
            && Vector2.Distance(seat.Position, feet.Position) > SmallestSeat;
        return goesIn ? (Size, Math.Min(Depth / Size, HeightOfNeck(piece))) : (1, Opening > 0 && WidthOf(piece) > Opening ? -Rim : 0);
    }

    /// <summary>The width of a piece, as far as a finger finds it, whatever its size is now.</summary>
    public static float WidthOf(ISocketable piece) => 2 * MoveableUtil.GetMoveable(piece)?.Find<TouchArea>()?.Extents.X ?? 0;

    [ListensTo(nameof(Socket))]
    void OnWillAttach(Socket socket, ISocketable piece)
    {
        (socket.Scale, float depth) = Fit(piece);
        Snapper?.Depth = depth;
    }

    /// <summary>How high the neck of a piece, by which it is carried, is above its feet, seen from the piece, whatever its size is now.</summary>
    static float HeightOfNeck(ISocketable piece) =>
        MoveableUtil.GetTransform(piece) is { } body && AlignableUtil.GetAnchor<FootAnchor>(piece) is { } feet ? -body.ToLocalPoint(feet.Transform.Position).Y : 0;
}
