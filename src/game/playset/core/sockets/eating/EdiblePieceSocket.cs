using DezoPlayset.Core;
using DezoPlayset.Eating;
using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>Feeds whatever comes into the socket beside it to one mouth. What stood on the food goes on.</summary>
public sealed partial class EdiblePieceSocket : Component
{
    /// <summary>Takes the lowest of those who stood on the food. Without it, the acceptors find a place for that one, too.</summary>
    [SceneData] public partial Socket? DetachedPieceSocket { get; set; }

    /// <summary>Who eats next; it is asked for anew for each piece.</summary>
    public IEater? Eater { get => field.OrNull(); set; }

    /// <summary>The socket in which food is eaten; none while nobody wants to eat.</summary>
    public Socket? Socket => Eater is null ? null : OwnSocket;

    [Find] partial Socket? OwnSocket { get; }

    [ListensTo(nameof(OwnSocket))]
    void OnDidAttach(Socket socket, ISocketable piece)
    {
        if (!socket.Contains(piece))
            return;
        if (Eater is not { } eater || piece is not IEdible edible)
        {
            DetacherUtil.Detach(socket, piece);
            return;
        }
        Eater = null;
        try
        {
            eater.Eat(edible);
        }
        finally
        {
            socket.Detach(piece);
            SendOnRiders(piece);
            // What no inventory knows can't be had again, but mustn't hang about either.
            if (piece is not IPiece known || PieceManager.Instance?.StashPiece(known) != true)
                MoveableUtil.GetMoveable(piece)?.SceneObject.Destroy();
        }
    }

    void SendOnRiders(ISocketable piece)
    {
        if (SocketUtil.GetSocket(piece) is not { IsEmpty: false } top)
            return;
        Vector2 velocity = MoveableUtil.GetMoveable(piece)?.Velocity ?? default;
        foreach (ISocketable rider in top.Contents)
            MoveableUtil.GetMoveable(rider)?.Velocity = velocity;
        DetachedPieceSocket?.Attach(top.Contents[0]);
        DetacherUtil.DetachRiders(piece);
    }
}
