using DezoPlayset.Core;

namespace DezoPlayset.Sockets;

/// <summary>On something open, such as a crate: whoever sits on something else than its feet goes in and looks out; everything else stands on the rim.</summary>
public sealed partial class HollowTop : SocketCompanion
{
    const float SmallestSeat = 0.01f;

    [SceneData, Find] public partial SocketSnapper? Snapper { get; set; }

    /// <summary>From the rim to the seat, seen from the scene.</summary>
    [SceneData] public float Depth { get; set; }

    /// <summary>As small has to be who goes in.</summary>
    [SceneData] public float Size { get; set; } = 1;

    [ListensTo(nameof(Socket))]
    void OnWillAttach(Socket socket, ISocketable piece)
    {
        bool goesIn = AlignableUtil.GetAnchor<ButtAnchor>(piece) is { } seat && AlignableUtil.GetAnchor<FootAnchor>(piece) is { } feet
            && Vector2.Distance(seat.Position, feet.Position) > SmallestSeat;
        socket.Scale = goesIn ? Size : 1;
        Snapper?.Depth = goesIn ? Depth / Size : 0;
    }
}
