using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots.Trash;

/// <summary>Lets toys be thrown away, too, for as long as they are in its socket. Whoever has a mind of their own can't be.</summary>
public sealed partial class EatsToys : SocketCompanion
{
    readonly HashSet<Piece> m_Toys = [];

    [ListensTo(nameof(Socket))]
    void OnWillAttach(Socket socket, ISocketable piece)
    {
        if (piece is Piece { IsTrashable: false } toy && TriggerRigReaction.FindInstance(toy) is null && m_Toys.Add(toy))
            toy.IsTrashable = true;
    }

    [ListensTo(nameof(Socket))]
    void OnDidDetach(Socket socket, ISocketable piece)
    {
        if (piece is Piece toy && m_Toys.Remove(toy))
            toy.IsTrashable = false;
    }
}
