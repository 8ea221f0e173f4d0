using DezoPlayset.Core;
using DezoPlayset.Sockets;

namespace DezoPlayset.Pieces;

public static class PieceUtil
{
    /// <summary>The piece that came first of those standing on this one.</summary>
    public static IPiece? GetChild(ISocket? piece) => SocketUtil.GetSocket(piece)?.GetFirstContent() as IPiece;
}

/// <summary>A stack is a piece, the first one that stands on it, the first one on that, and so on.</summary>
public static class StackUtil
{
    /// <summary>The uppermost piece of the stack: the piece itself when nothing stands on it.</summary>
    public static IPiece? GetTopPiece(ISocket? stackBase)
    {
        ISocket? top = stackBase;
        while (PieceUtil.GetChild(top) is { } child)
            top = child;
        return top as IPiece;
    }

    public static Socket? GetTopSocket(ISocket? stackBase) => SocketUtil.GetSocket(GetTopPiece(stackBase));

    /// <summary>Whether somebody is in the stack, and not only toys.</summary>
    public static bool HasFace(IPiece? stackBase) => FindFace(stackBase) is not null;

    /// <summary>The lowest piece of the stack that has a face; null if there are only toys.</summary>
    public static IPiece? FindFace(IPiece? stackBase)
    {
        IPiece? at = stackBase;
        while (at is not null && AlignableUtil.GetAnchor<FaceAnchor>(at) is null)
            at = PieceUtil.GetChild(at);
        return at;
    }

    /// <summary>Calls the action for each piece of the stack, from the bottom to the top.</summary>
    public static void ForEachPiece(IPiece? piece, Action<IPiece> action)
    {
        for (IPiece? at = piece; at is not null; at = PieceUtil.GetChild(at))
            action(at);
    }
}
