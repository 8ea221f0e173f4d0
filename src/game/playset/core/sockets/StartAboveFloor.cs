using DezoPlayset.Core;
using DezoPlayset.Flooring;

namespace DezoPlayset.Sockets;

/// <summary>Lifts a piece that comes with its feet below the floor, which would fall for ever.</summary>
public sealed partial class StartAboveFloor : SocketWatcher
{
    [SceneData] public partial Floorer? Floorer { get; set; }

    public static void ApplyFloor(IFloor? floor, ISocketable piece)
    {
        if (floor.OrNull() is null || FloorableUtil.GetFloorable(piece) is null || MoveableUtil.GetMoveable(piece) is not { } moveable
            || AlignableUtil.GetAnchor<FootAnchor>(piece) is not { } foot)
            return;
        FloorPoint point = floor!.GetFloorAt(moveable.Position.X);
        Vector2 delta = point.Position - foot.Position;
        if (point.Floor is not null && delta.Y > 0)
            moveable.Position += delta;
    }

    protected override void Watch(Socket socket, ISocketable piece) => ApplyFloor(Floorer?.GetFloor(piece), piece);
}
