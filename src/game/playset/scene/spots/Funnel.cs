using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots;

/// <summary>The funnel above the works of a machine: what sinks into it is squeezed through its neck, and nothing of it looks out at the sides.</summary>
public sealed partial class Funnel : SpotDriver
{
    /// <summary>The scale of the machine's socket before the piece in it sinks, and the part of it with which the piece fits into the funnel.</summary>
    float m_Size = 1, m_Fit = 1;

    [SceneData] public partial MapPieceSpawnerDriver? Machine { get; set; }

    /// <summary>How far below its rest a piece is as narrow as the neck.</summary>
    [SceneData] public float Depth { get; set; } = 1;

    /// <summary>The size in the neck of a piece that fits into the funnel, as a part of its own. Wider ones become as narrow.</summary>
    [SceneData] public float Neck { get; set; } = 1;

    /// <summary>How far below its rest a piece that lies on the rim has become narrow enough to go in.</summary>
    [SceneData] public float Lip { get; set; } = 1;

    Socket? Place => Machine?.Socket;

    public override void UpdateDriver()
    {
        // A piece that carries somebody isn't squeezed: whoever stands on it would shrink, too.
        if (Place is not { NestedChildCount: 1 } place || Machine is not { SocketMoveable: { } body } machine)
            return;
        float sunk = Math.Max(machine.SocketRestPoint.Y - body.LocalPosition.Y, 0);
        float size = m_Size * float.Lerp(1, m_Fit, Math.Min(sunk / Lip, 1)) * float.Lerp(1, Neck, Math.Min(sunk / Depth, 1));
        if (place.Scale != size)
            place.Scale = size;
    }

    [ListensTo(nameof(Place))]
    void OnDidAttach(Socket socket, ISocketable piece)
    {
        m_Size = socket.Scale;
        m_Fit = socket.Find<HollowTop>() is { } mouth && mouth.Fit(piece).Depth < 0 ? mouth.Opening / HollowTop.WidthOf(piece) : 1;
    }
}
