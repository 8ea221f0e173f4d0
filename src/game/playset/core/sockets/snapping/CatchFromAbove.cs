using DezoPlayset.Core;

namespace DezoPlayset.Sockets;

/// <summary>Catches what falls onto its socket, or onto the stack that stands there already.</summary>
public sealed partial class CatchFromAbove : SocketDriver
{
    Cached<Socket> m_Air;

    /// <summary>To either side.</summary>
    [SceneData] public float Reach { get; set; } = 0.45f;

    /// <summary>Knows what may snap onto what.</summary>
    [FindAbove] partial SnappingPieceAcceptor? Rules { get; }

    /// <summary>After the air has moved what falls.</summary>
    public override int DriverPriority => -1;

    public override void UpdateDriver()
    {
        if (m_Air.Get(this, static _ => SocketManager.Instance?.AirSocket) is not { IsEmpty: false } air || FindTop() is not { } top)
            return;
        foreach (ISocketable piece in air.GetContents())
        {
            if (piece.Socketable.OrNull() is { } falling && falling != top.Socketable?.Root && IsLanding(piece, top) && Rules?.IsValidSocket(top, piece) != false)
            {
                top.Attach(piece);
                return;
            }
        }
    }

    /// <summary>None while no more can stand there, or nobody sees it, such as the head of who is behind a closed door.</summary>
    Socket? FindTop()
    {
        Socket? top = Socket;
        while (top is { IsEmpty: false })
            top = PruneUtil.GetNextSocket(top);
        return SocketProximityPoint.FindInstance(top) is { IsOn: true } && Rules?.BlockerMap?.IsBlocked(top) != true ? top : null;
    }

    bool IsLanding(ISocketable piece, Socket top)
    {
        // Their feet decide also about a seat: whoever has long legs stands on the ground before they could sit.
        if (piece.Moveable is not { Velocity: { Y: < 0 } velocity } || AlignableUtil.GetAnchor<FootAnchor>(piece) is not { } feet
            || AlignableUtil.GetAnchor(piece, SocketSnapper.FindInstance(top)?.AnchorType) is null)
            return false;
        Vector2 way = feet.Position - top.Position;
        return Math.Abs(way.X) <= Reach && way.Y <= 0 && way.Y - velocity.Y > 0;
    }
}
