using DezoPlayset.Pieces;

namespace DezoPlayset.Sockets;

/// <summary>Beside a socket, or below it: may keep what the socket holds from being cut off a stack.</summary>
public interface IPrunePreventer
{
    bool CanDetachContents(Socket child, Socket? stackBase);
}

/// <summary>Keeps pieces of these kinds where they are; without any kinds, whatever is there.</summary>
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
