using DezoPlayset.Audio;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots.Trash;

/// <summary>
/// What is seen of the can while it eats. The piece is squeezed through its throat, and the lid closes over it and opens again a
/// while after the meal. Over somebody who stands on the food it stays open.
/// </summary>
public sealed partial class TrashLid : SpotDriver
{
    /// <summary>The part of its way that the lid goes in a step.</summary>
    const float Speed = 0.12f;

    /// <summary>How far the piece has sunk when the lid begins to close.</summary>
    const float Closing = 0.75f;

    IPiece? m_Squeezed;
    float m_SizeOfRiders;
    int m_Wait;
    float m_Progress;

    [SceneData] public partial TrashDriver? Can { get; set; }

    /// <summary>The pictures of the lid from open to closed. One of them is shown.</summary>
    [SceneData] public SceneObject?[] Lids { get; set; } = [];

    /// <summary>Hangs out while the lid is open and nothing is being swallowed.</summary>
    [SceneData] public partial SceneObject? Tongue { get; set; }

    /// <summary>The size of a piece that has gone through the throat, as a part of its own.</summary>
    [SceneData] public float Throat { get; set; } = 1;

    /// <summary>How many steps it takes from the meal until the lid opens.</summary>
    [SceneData] public int StepsUntilOpen { get; set; }

    /// <summary>What is heard when somebody comes down on the tongue.</summary>
    [SceneData] public partial SceneObject? LandAudio { get; set; }

    Socket? Place => Can?.Socket;

    public override void UpdateDriver()
    {
        float depth = Can?.Depth ?? 0;
        Squeeze(1 - (1 - Throat) * depth);
        if (Place is { NestedChildCount: > 1 })
            depth = 0;
        m_Wait = depth == 1 ? StepsUntilOpen : Math.Max(0, m_Wait - 1);
        m_Progress = Math.Clamp(m_Progress + (depth > Closing || m_Wait > 0 ? Speed : -Speed), 0, 1);
        Show((int)MathF.Round(m_Progress * (Lids.Length - 1)), depth);
    }

    /// <summary>Shows the piece that is being swallowed in this size, as a part of its own. Whoever stands on it stays as large as before.</summary>
    void Squeeze(float size)
    {
        IPiece? piece = Can?.Trashable;
        if (m_Squeezed != piece)
        {
            SocketUtil.GetSocket(m_Squeezed)?.Scale = m_SizeOfRiders;
            (m_Squeezed, m_SizeOfRiders) = (piece, SocketUtil.GetSocket(piece)?.Scale ?? 1);
        }
        if (Place is not { } place || place.Scale == size)
            return;
        place.Scale = size;
        SocketUtil.GetSocket(piece)?.Scale = m_SizeOfRiders / size;
    }

    [ListensTo(nameof(Place))]
    void OnDidAttach(Socket socket, ISocketable piece)
    {
        AudioUtil.PlayAudio(LandAudio);
        TriggerRigReaction.FindInstance(piece as IPiece)?.TriggerFaceReaction();
    }

    void Show(int lid, float depth)
    {
        for (int i = 0; i < Lids.Length; i++)
            Lids[i].OrNull()?.IsActive = i == lid;
        Tongue?.IsActive = lid == 0 && depth == 0;
    }
}
