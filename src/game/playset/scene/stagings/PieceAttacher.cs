using DezoPlayset.Core;
using DezoPlayset.Flooring;
using DezoPlayset.Pieces;
using DezoPlayset.Sockets;

namespace DezoPlayset.Stagings;

/// <summary>Which piece goes where.</summary>
public interface IPieceSocketMapping
{
    string SKU { get; set; }

    /// <summary>The socket for the piece. Without one, the acceptors of the playset choose.</summary>
    Socket? Socket { get; }

    /// <summary>Where the piece goes, in the scene.</summary>
    Vector2 Position { get; }
}

/// <summary>Puts a piece where its object is.</summary>
public sealed partial class PieceSocketMapping : Component, IPieceSocketMapping
{
    [SceneData] public string SKU { get; set; } = "";
    [SceneData] public partial Socket? Socket { get; set; }

    public Vector2 Position => Transform.Position.AsVector2();
}

/// <summary>Puts the pieces in place whose mappings stand on its object and below it.</summary>
public sealed class PieceAttacher : Component
{
    public event Action<IPieceSocketMapping, IPiece>? OnWillAttach;
    public event Action<IPieceSocketMapping, IPiece>? OnDidAttach;

    public void AttachMappedPieces()
    {
        foreach (PieceSocketMapping mapping in FindAllBelow<PieceSocketMapping>())
            Log.Guard(() => PieceAttacherUtil.Attach(mapping, piece => OnWillAttach?.Invoke(mapping, piece), piece => OnDidAttach?.Invoke(mapping, piece)), mapping);
    }
}

public static class PieceAttacherUtil
{
    static readonly PerSession<Func<string, IPiece?>?> s_OverrideGetPiece = new();

    /// <summary>Asked for a piece before the inventory is. Of several, each is asked, and the answer of the last one counts.</summary>
    public static event Func<string, IPiece?>? OverrideGetPiece
    {
        add => s_OverrideGetPiece.Value += value;
        remove => s_OverrideGetPiece.Value -= value;
    }

    /// <summary>Gets a piece and puts it in place. None when there is no more of its kind.</summary>
    public static IPiece? Attach(IPieceSocketMapping mapping, Action<IPiece>? willAttach = null, Action<IPiece>? didAttach = null)
    {
        if ((s_OverrideGetPiece.Value?.Invoke(mapping.SKU) ?? PieceManager.Instance?.GetPiece(mapping.SKU)) is not { } piece)
        {
            Log.Warning($"Could not attach mapped piece {mapping.SKU}", mapping);
            return null;
        }
        if (MoveableUtil.GetMoveable(piece) is { } moveable)
            (moveable.Position, moveable.Velocity) = (mapping.Position, Vector2.Zero);
        if ((mapping.Socket ?? SocketManager.Instance?.FindAcceptingSocket(piece)) is { } socket)
        {
            willAttach?.Invoke(piece);
            AttachPiece(socket, piece);
            didAttach?.Invoke(piece);
        }
        return piece;
    }

    public static void AttachPiece(Socket socket, IPiece piece)
    {
        if (!SnapPiece(SocketSnapper.FindInstance(socket), piece) && !FloorPiece(FloorSegment.FindInstance(socket), piece))
            socket.Attach(piece);
    }

    /// <summary>Puts the piece onto whatever stands there already. False where nothing snaps.</summary>
    public static bool SnapPiece(SocketSnapper? snapper, IPiece piece)
    {
        if (snapper?.Socket?.GetFirstContent() is IPiece stackBase)
            snapper = SocketSnapper.FindInstance(StackUtil.GetTopSocket(stackBase));
        if (snapper?.Socket is not { } target)
            return false;
        AlignableUtil.GetAlignable(piece)?.AlignAnchorWithPoint(AlignableUtil.GetAnchor(piece, snapper.AnchorType), target.Position);
        target.Attach(piece);
        return true;
    }

    /// <summary>Stands the piece on the floor. False when there is none.</summary>
    public static bool FloorPiece(FloorSegment? floor, IPiece piece)
    {
        if (floor?.Socket is not { } socket)
            return false;
        socket.Attach(piece);
        FloorableUtil.GetFloorable(piece)?.SnapToFloor(floor);
        return true;
    }
}
