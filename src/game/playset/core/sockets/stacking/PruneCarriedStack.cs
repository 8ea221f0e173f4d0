using DezoPlayset.Core;
using DezoPlayset.Pieces;
using DezoPlayset.Utils;

namespace DezoPlayset.Sockets;

/// <summary>
/// Cuts off what somebody who snaps onto a stack brings along, from the first socket on that comes to lie where it mustn't. All that flies
/// on as if nothing had snapped; the piece that snapped stays.
/// </summary>
public abstract partial class PruneCarriedStack : Component
{
    [SceneData, FindAbove] public partial Socket? StackBase { get; set; }

    /// <summary>The socket for what is cut off. Unless it is set, the acceptors decide.</summary>
    [SceneData] public partial Socket? Destination { get; set; }

    /// <summary>Knows what hides places. While it is disabled, nothing is cut off, so stacks come back as they were.</summary>
    [FindAbove] public partial SocketBlockerMap? BlockerMap { get; }

    public Vector2 PreviousPiecePosition { get; private set; }
    public Vector2 PreviousPieceVelocity { get; private set; }

    /// <summary>Whether a piece is misplaced, too, when only its face comes to lie where it mustn't.</summary>
    [SceneData] public bool CountsFaces { get; set; }

    /// <param name="rank">The rank of the layer on which the place lies.</param>
    protected abstract bool IsMisplaced(Vector2 place, int rank);

    [ListensTo(nameof(StackBase))]
    void OnWillAttachInChildren(Socket socket, ISocketable piece)
    {
        if (MoveableUtil.GetMoveable(piece) is { } moveable)
            (PreviousPiecePosition, PreviousPieceVelocity) = (moveable.Position, moveable.Velocity);
    }

    [ListensTo(nameof(StackBase))]
    void OnDidAttachInChildren(Socket socket, ISocketable piece)
    {
        if (BlockerMap is { IsDisabled: true } || !socket.Contains(piece) || MoveableUtil.GetMoveable(piece) is not { } moveable)
            return;
        Vector2 jump = moveable.Position - PreviousPiecePosition;
        for (Socket? at = SocketUtil.GetSocket(piece); at is not null; at = PruneUtil.GetNextSocket(at))
        {
            if (!IsMisplaced(at) || !PruneUtil.CanDetachContents(at, StackBase))
                continue;
            DetachContents(at, jump, PreviousPieceVelocity);
            return;
        }
    }

    bool IsMisplaced(Socket socket)
    {
        int rank = socket.Layer?.Rank ?? 0;
        return IsMisplaced(socket.Position, rank) || CountsFaces && socket.GetFirstContent() is { } piece && IsMisplaced(FaceUtil.GetFace(piece), rank);
    }

    void DetachContents(Socket socket, Vector2 jump, Vector2 velocity)
    {
        // The acceptors mustn't offer the very place that it has to leave.
        SocketProximityPoint? place = SocketProximityPoint.FindInstance(socket);
        bool wasOpen = place?.IsEnabled ?? false;
        place?.IsEnabled = false;
        foreach (ISocketable piece in socket.GetContents())
        {
            if (MoveableUtil.GetMoveable(piece) is { } moveable)
                (moveable.Position, moveable.Velocity) = (moveable.Position - jump, velocity);
            if (Destination is { } destination)
                destination.Attach(piece);
            else
                DetacherUtil.Detach(socket, piece);
        }
        place?.IsEnabled = wasOpen;
    }
}

/// <summary>Cuts off what somebody brings along onto a stack where it comes to lie above the top of the screen.</summary>
public sealed partial class PruneOffscreenStack : PruneCarriedStack
{
    /// <summary>The main camera unless another is set.</summary>
    [SceneData, FindMain] public partial Camera? Camera { get; set; }

    protected override bool IsMisplaced(Vector2 place, int rank) => place.Y > Camera?.BoundsAtZ(0).Max.Y;
}

/// <summary>Cuts off what somebody brings along onto a stack where it comes to lie behind something that hides it.</summary>
public sealed partial class PruneBlockedStack : PruneCarriedStack
{
    protected override bool IsMisplaced(Vector2 place, int rank) => BlockerMap?.IsHidden(place, rank) ?? false;
}
