using DezoPlayset.Core;

namespace DezoPlayset.Sockets;

/// <summary>Catches what falls onto its socket, or onto the stack that stands there already.</summary>
public sealed partial class CatchFromAbove : SocketDriver
{
    Cached<Socket> m_Air;

    /// <summary>The top as it was a step ago: it may come up to meet what falls, such as a platform on a spring.</summary>
    (Socket? Socket, float Height) m_Last;

    /// <summary>How far to either side of the socket something is caught.</summary>
    [SceneData] public float Reach { get; set; } = 0.45f;

    /// <summary>Knows what may snap onto what.</summary>
    [FindAbove] partial SnappingPieceAcceptor? Rules { get; }

    /// <summary>Lets the driver run after the air has moved what falls.</summary>
    public override int DriverPriority => -1;

    public override void UpdateDriver()
    {
        if (FindTop() is not { } top)
            return;
        float height = top.Position.Y, from = m_Last.Socket == top ? Math.Min(m_Last.Height, height) : height;
        m_Last = (top, height);
        if (m_Air.Get(this, static _ => SocketManager.Instance?.AirSocket) is not { IsEmpty: false } air)
            return;
        foreach (ISocketable piece in air.GetContents())
        {
            if (piece.Socketable.OrNull() is { } falling && falling != top.Socketable?.Root && IsLanding(piece, top, from) && IsOpen(top) && Rules?.IsValidSocket(top, piece) != false)
            {
                top.Attach(piece);
                return;
            }
        }
    }

    Socket? FindTop()
    {
        Socket? top = Socket;
        while (top is { IsEmpty: false })
            top = PruneUtil.GetNextSocket(top);
        return top;
    }

    /// <summary>Whether a piece can land on the top: not while no more can stand there, nor while nobody sees it, such as the head of who is behind a closed door.</summary>
    bool IsOpen(Socket top) => SocketProximityPoint.FindInstance(top) is { IsOn: true } && Rules?.BlockerMap?.IsBlocked(top) != true && RideExit.IsSeen(Socket);

    /// <param name="from">The height above which the feet were a step ago.</param>
    bool IsLanding(ISocketable piece, Socket top, float from)
    {
        // Their feet decide also about a seat: whoever has long legs stands on the ground before they could sit.
        if (piece.Moveable is not { Velocity: { Y: < 0 } velocity } || AlignableUtil.GetAnchor<FootAnchor>(piece) is not { } feet
            || AlignableUtil.GetAnchor(piece, SocketSnapper.FindInstance(top)?.AnchorType) is null)
            return false;
        Vector2 way = feet.Position - top.Position;
        return Math.Abs(way.X) <= Reach && way.Y <= 0 && feet.Position.Y - velocity.Y > from;
    }
}
