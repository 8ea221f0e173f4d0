using DezoPlayset.Core;
using DezoPlayset.Flooring;

namespace DezoPlayset.Sockets;

/// <summary>Offers sockets to pieces in a certain state, while it is on.</summary>
public abstract partial class PieceAcceptor : Component, IPieceAcceptor
{
    [SceneData] public int AcceptorPriority { get; set; }

    public abstract Socket? GetAcceptingSocket(ISocketable piece);

    protected override void Enabled() => SocketManager.Instance?.AddAcceptor(this);
    protected override void Disabled() => SocketManager.Instance?.RemoveAcceptor(this);
}

/// <summary>The hand: takes whatever a finger holds.</summary>
public sealed partial class GrabbedPieceAcceptor : PieceAcceptor
{
    [SceneData, FindAbove] public partial Socket? Socket { get; set; }

    public override Socket? GetAcceptingSocket(ISocketable piece) => GrabbableUtil.IsGrabbed(piece) ? Socket : null;
}

/// <summary>The air: takes what neither stands nor is held, and lets it fall.</summary>
public sealed partial class DroppedPieceAcceptor : PieceAcceptor
{
    [SceneData, FindAbove] public partial Socket? Socket { get; set; }

    public override Socket? GetAcceptingSocket(ISocketable piece) =>
        FloorableUtil.IsFloored(piece) || GrabbableUtil.IsGrabbed(piece) ? null : Socket;
}

/// <summary>Sends what stands on a floor to the socket of that floor.</summary>
public sealed class FlooredPieceAcceptor : PieceAcceptor
{
    public override Socket? GetAcceptingSocket(ISocketable piece) => FloorableUtil.GetFloorSegment(piece)?.Socket is { } floor ? MakeRoom.FindPlace(floor, piece) : null;
}
