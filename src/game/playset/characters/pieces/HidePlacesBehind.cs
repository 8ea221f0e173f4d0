using DezoPlayset.Sockets;

namespace DezoPlayset.Pieces;

/// <summary>Keeps things from snapping onto what is hidden behind the piece while that stands there. A piece that is carried past hides nothing.</summary>
public sealed partial class HidePlacesBehind : PoseListener
{
    [Find] partial SocketBlocker? Blocker { get; }

    protected override void OnDidPose(Pose pose) => Blocker?.IsEnabled = pose == Pose.Standing;
}
