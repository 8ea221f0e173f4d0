using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>May keep what a socket holds from being cut off a stack. It stands on the object of the socket or below it.</summary>
public interface IPrunePreventer
{
    bool CanDetachContents(Socket child, Socket? stackBase);
}

/// <summary>Keeps pieces of the listed kinds from being cut off a stack; without a list, all pieces.</summary>
public sealed partial class SkuPrunePreventer : Component, IPrunePreventer
{
    [SceneData] public string[] SKUs { get; set; } = [];

    public bool CanDetachContents(Socket? child, Socket? stackBase)
    {
        if (!child.Exists())
            return true;
        return SKUs.Length > 0 && !child.Contents.Any(content => content is IPiece piece && SKUs.Contains(piece.SKU));
    }
}

public static class PruneUtil
{
    public static bool CanDetachContents(Socket? socket, Socket? stackBase) =>
        !socket.Exists() || socket.FindAllOwn<IPrunePreventer>().All(preventer => preventer.CanDetachContents(socket, stackBase));

    /// <summary>The socket of the first thing that this one holds: the next step up a stack.</summary>
    internal static Socket? GetNextSocket(Socket? socket) => SocketUtil.GetSocket(socket?.GetFirstContent());
}
