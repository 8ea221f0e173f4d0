using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots;

/// <summary>The funnel above the works of a machine: what sinks into it is squeezed through its neck, and nothing of it looks out at the sides.</summary>
public sealed partial class Funnel : SpotDriver
{
    /// <summary>The scale of the machine's socket before the piece in it sinks, and the part of it that is left in the neck.</summary>
    float m_Size = 1, m_Neck = 1;

    [SceneData] public partial MapPieceSpawnerDriver? Machine { get; set; }

    /// <summary>How far below its rest a piece is as narrow as the neck.</summary>
    [SceneData] public float Depth { get; set; } = 1;

    /// <summary>The size in the neck of a piece that fits into the funnel, as a part of its own. Wider ones become as narrow.</summary>
    [SceneData] public float Neck { get; set; } = 1;

    Socket? Place => Machine?.Socket;

    public override void UpdateDriver()
    {
        // A piece that carries somebody isn't squeezed: whoever stands on it would shrink, too.
        if (Place is not { NestedChildCount: 1 } place || Machine is not { SocketMoveable: { } body } machine)
            return;
        float sunk = Math.Clamp((machine.SocketRestPoint.Y - body.LocalPosition.Y) / Depth, 0, 1), size = m_Size * (1 - (1 - m_Neck) * sunk);
        if (place.Scale != size)
            place.Scale = size;
    }

    [ListensTo(nameof(Place))]
    void OnDidAttach(Socket socket, ISocketable piece)
    {
        m_Size = socket.Scale;
        m_Neck = socket.Find<HollowTop>() is { Opening: > 0 } mouth ? Neck * Math.Min(1, mouth.Opening / HollowTop.WidthOf(piece)) : Neck;
    }
}
