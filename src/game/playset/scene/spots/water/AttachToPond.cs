using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Spots.Water;

/// <summary>
/// Hands to a pond what falls through its surface. It watches whatever leaves its socket, until that has come to another place than the
/// air. If its socket is the air itself, it watches everything that falls.
/// </summary>
public sealed partial class AttachToPond : SocketCompanion
{
    /// <summary>The air. Only there can something fall into the water.</summary>
    [SceneData] public partial Socket? PassThroughSocket { get; set; }
    [SceneData] public partial PondDriver? PondDriver { get; set; }

    /// <summary>Lets the piece float from now on.</summary>
    public void PutInPond(Moveable body)
    {
        if (body.FindAbove<IPiece>() is { } piece)
            PondDriver?.SocketDriver?.TemporarilySocketPiece(piece);
    }

    [ListensTo(nameof(Socket))]
    void OnDidAttach(Socket socket, ISocketable piece)
    {
        if (socket == PassThroughSocket && socket.Contains(piece))
            Watch(SocketableUtil.GetSocketable(piece));
    }

    [ListensTo(nameof(Socket))]
    void OnWillDetach(Socket socket, ISocketable piece)
    {
        if (socket != PassThroughSocket)
            Watch(SocketableUtil.GetSocketable(piece));
    }

    void Watch(Socketable? piece)
    {
        if (piece?.Moveable is not { } body)
            return;
        Unwatch(piece);
        body.OnDidMove += OnDidMove;
        piece.OnWillAttach += OnWillAttach;
    }

    void Unwatch(Socketable piece)
    {
        piece.Moveable?.OnDidMove -= OnDidMove;
        piece.OnWillAttach -= OnWillAttach;
    }

    void OnWillAttach(Socket socket, Socketable piece)
    {
        if (socket != PassThroughSocket)
            Unwatch(piece);
    }

    void OnDidMove(Moveable body, Vector2 delta)
    {
        if (PondDriver is not { } pond || body.Find<Socketable>() is not { } piece || piece.Socket != PassThroughSocket)
            return;
        // Who comes from the side, below the surface, passes in front of the pond.
        Vector2 feet = AlignableUtil.GetAnchor<FootAnchor>(body.FindAbove<IPiece>())?.Position ?? body.Position;
        if (!pond.IsInWater(feet) || feet.Y - delta.Y <= pond.WaterHeight)
            return;
        Unwatch(piece);
        PutInPond(body);
    }
}
